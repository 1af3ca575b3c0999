/*
 * Shows a gift's amount in the label's own colour combined with the scrim's tint, and leaves the
 * label alone when there is no gift.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class GiftCardAmount : GiftCardElement
{
    private Color _baseColor;

    public override void Setup(Gift? gift, Component source, double amount, bool isReceived, Color scrimColor)
    {
        if (gift is null) return;
        var label = Object.Need<Label>();
        label.Text = Util.Format("{0:N0}", amount);
        // Starts from the colour stored in OnCreated, not the label's present one, so repeated
        // set-ups don't add up their tints.
        DarkenButton.Recolor(label, _baseColor * scrimColor);
    }

    protected override void OnCreated() => _baseColor = Object.Need<Label>().Color;
}
