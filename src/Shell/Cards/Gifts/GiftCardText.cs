/*
 * Writes a gift's name and description through a CardText that the first Setup builds and later
 * ones reuse.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{name}", "{desc}".</summary>
public sealed class GiftCardText : GiftCardElement
{
    private CardText? _text;

    public override void Setup(Gift? gift, Component source, double amount, bool isReceived, Color scrimColor)
    {
        _text ??= new(Object.Need<Label>(), "name", "desc");
        // Without a gift the label keeps its present text and tint, though its CardText already
        // exists by then.
        if (gift is null) return;
        _text.Show(gift.Display, gift.Description);
        _text.Tint(scrimColor);
    }
}
