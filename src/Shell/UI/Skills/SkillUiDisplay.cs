using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the name of a skill.</summary>
public sealed class SkillUiDisplay : SkillUiElement, IStaticLocalizer
{
    private static readonly LocalizedString SKILL_DISPLAY_NONE = LocalizedString.Create("SKILL_DISPLAY_NONE", "None");

    /// <summary>Shown before the name: "Leader: ".</summary>
    public string Prefix { get; set; } = "";

    public override void Setup(Skill? skill, Component source)
    {
        var name = skill?.GetFormattedDisplay(SkillTexts.OwnPower);
        Object.Need<Label>().Text = Util.Format("{0}{1}", Prefix, string.IsNullOrEmpty(name) ? $"{SKILL_DISPLAY_NONE}" : name);
    }
}
