/*
 * Shows the crate's icon in the scrim's tint, passes null on when there is no crate, and clears
 * the picture on Reset.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CrateCardImage : CrateCardElement
{
    public override void Setup(Crate? crate, Component source, double amount, Color scrimColor) =>
        ShowAsset(crate?.IconAsset, scrimColor);

    public override void Reset() => ResetAsset();
}
