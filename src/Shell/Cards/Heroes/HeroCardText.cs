using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it. The label's text names the values: "{name}, {lvl}", "PWR {power:N0}".</summary>
public class HeroCardText : HeroCardElement
{
    private CardText? _text;

    protected Label Label => Object.Need<Label>();

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        _text ??= new(Label, HeroCardTexts.Names);
        if (hero is null or { IsDisplayUnknown: true })
        {
            Label.Text = "";
            return;
        }
        _text.Show(index => texts[index]);
        _text.Tint(scrimColor);
    }
}
