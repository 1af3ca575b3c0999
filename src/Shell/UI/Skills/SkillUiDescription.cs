using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the description of a skill.</summary>
public sealed class SkillUiDescription : SkillUiElement
{
    private const double FullPower = 1;

    public override void Setup(Skill? skill, Component source) =>
        Object.Need<Label>().Text = string.IsNullOrEmpty(skill?.Description?.LocalizedValue) ? "" : skill.GetFormattedDescription(FullPower);
}
