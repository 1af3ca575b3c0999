/*
 * Tints the frame of a currency card with the scrim's colour, whatever the currency or amount.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CurrencyCardFrame : CurrencyCardElement
{
    public override void Setup(Currency? currency, Component source, double amount, Color scrimColor) => TintImage(scrimColor);
}
