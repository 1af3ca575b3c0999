/*
 * Shows the gift's picture in the scrim's tint, passes null on when there is no gift, and clears
 * the picture on Reset.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class GiftCardImage : GiftCardElement
{
    public override void Setup(Gift? gift, Component source, double amount, bool isReceived, Color scrimColor) => ShowAsset(gift?.GiftAsset, scrimColor);

    public override void Reset() => ResetAsset();
}
