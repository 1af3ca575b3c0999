using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{display}", "{amount:N0}", "PWR {power:N0}".</summary>
public sealed class ScrollCardText : ScrollCardElement
{
    private CardText? _text;

    public override void Setup(Scroll? scroll, Component source, long amount, Color scrimColor)
    {
        _text ??= new(Object.Need<Label>(), "display", "amount", "power");
        if (scroll is null) return;
        _text.Tint(scrimColor);
        _text.Show(scroll.Display, amount, scroll.DisplayPower);
    }
}
