using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{name}", "{lvl}", "PWR {power:N0}".</summary>
public sealed class RelicCardText : RelicCardElement
{
    private CardText? _text;

    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor)
    {
        _text ??= new(Object.Need<Label>(), "name", "display", "clvl", "mlvl", "lvl", "sskill", "sdetails", "power");
        if (relic is null)
        {
            Object.Need<Label>().Text = "";
            return;
        }
        _text.Tint(scrimColor);
        var kind = relic.ConfigRelic;
        _text.Show(index => index switch
        {
            0 or 1 => kind.Display,
            2 => relic.Level >= kind.LevelMax ? HeroCardTexts.HERO_CARD_MAX_LABEL : relic.LevelDisplay,
            3 => relic.GetLevelDisplay(kind.LevelMax),
            4 => relic.Level >= kind.LevelMax
                ? HeroCardTexts.HERO_CARD_MAX_LABEL
                : Util.Format("{0} / {1}", relic.LevelDisplay, relic.GetLevelDisplay(kind.LevelMax)),
            5 => kind.ActiveSkill?.GetFormattedDisplay(SkillTexts.OwnPower) ?? "",
            6 => kind.ActiveSkill?.GetFormattedDescription(SkillTexts.OwnPower) ?? "",
            _ => relic.DisplayPower,
        });
    }
}
