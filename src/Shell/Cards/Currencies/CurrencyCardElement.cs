/*
 * Gives the parts of a currency card one Setup signature, so that CurrencyCard can fill them in a
 * single loop.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract class CurrencyCardElement : CardElement
{
    public abstract void Setup(Currency? currency, Component source, double amount, Color scrimColor);
}
