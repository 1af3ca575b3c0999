/*
 * Shows the currency's large picture, or its normal one if it has no large one, and clears the
 * picture on Reset.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CurrencyCardImage : CurrencyCardElement
{
    public override void Setup(Currency? currency, Component source, double amount, Color scrimColor) =>
        ShowAsset(currency?.LargeAsset ?? currency?.Asset, scrimColor);

    public override void Reset() => ResetAsset();
}
