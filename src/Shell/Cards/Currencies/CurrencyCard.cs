/*
 * Passes one currency, which may be null, to each element of the card, with grey as the tint under
 * a scrim and white otherwise.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CurrencyCard : ItemCard<CurrencyCardElement>
{
    public void Setup(Currency? currency, Component source, double amount, bool showScrim)
    {
        foreach (var element in Elements) element.Setup(currency, source, amount, showScrim ? Grey : Color.White);
    }
}
