/*
 * Shows a currency with an amount that comes from the template, not from the player's balance; the
 * base class drives Find and Show.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetCurrencyCard : TemplateAmountCard<Currency>
{
    [Set, TemplateSymbol(TemplateSymbolType.CurrencyCard)] public string CurrencyId { get; set; } = "";

    protected override string ItemId => CurrencyId;
    protected override Currency Find(string id) => Data.Currencies.Need(id);

    protected override void Show(Currency item, int amount) => Place<CurrencyCard>().Setup(item, this, amount, showScrim: false);
}
