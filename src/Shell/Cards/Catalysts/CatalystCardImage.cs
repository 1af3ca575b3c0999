/*
 * Loads the catalyst's picture into the AsyncImage beside it, and resets that image together with
 * the card.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CatalystCardImage : CatalystCardElement
{
    public override void Setup(Catalyst? catalyst, Component source, double amount, long requiredAmount, Color scrimColor) =>
        ShowAsset(catalyst?.CatalystAsset, scrimColor);

    public override void Reset() => ResetAsset();
}
