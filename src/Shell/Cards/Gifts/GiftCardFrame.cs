/*
 * Tints the frame of a gift card with the scrim's colour, whatever the gift or its receiver.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class GiftCardFrame : GiftCardElement
{
    public override void Setup(Gift? gift, Component source, double amount, bool isReceived, Color scrimColor) => TintImage(scrimColor);
}
