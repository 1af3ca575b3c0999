/*
 * Keeps one CardText for its label and reuses it at each setup.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{name}".</summary>
public sealed class CatalystCardText : CatalystCardElement
{
    private CardText? _text;

    public override void Setup(Catalyst? catalyst, Component source, double amount, long requiredAmount, Color scrimColor)
    {
        // CardText remembers the label's colour when created. Tint overwrites that colour, so a
        // new instance per setup would multiply the scrims.
        _text ??= new(Object.Need<Label>(), "name");
        if (catalyst is null) return;
        _text.Show(catalyst.Display);
        _text.Tint(scrimColor);
    }
}
