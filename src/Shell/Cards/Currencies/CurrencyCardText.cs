/*
 * Writes a currency's amount and name through a CardText that the first Setup builds and later
 * ones reuse.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{name}", "{amount:N0}".</summary>
public sealed class CurrencyCardText : CurrencyCardElement
{
    private CardText? _text;

    public override void Setup(Currency? currency, Component source, double amount, Color scrimColor)
    {
        // These names pair by position with the values given to Show, so both lists must keep the
        // same order.
        _text ??= new(Object.Need<Label>(), "amount", "name");
        // Without a currency the label keeps its present text and tint.
        if (currency is null) return;
        _text.Show(amount, currency.Display);
        _text.Tint(scrimColor);
    }
}
