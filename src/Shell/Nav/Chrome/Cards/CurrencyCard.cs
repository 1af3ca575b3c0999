using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CurrencyCard : ItemCard
{
    public void Setup(Currency currency, Component source, double amount, bool showScrim) => Show(currency.SmallAssetId, AmountText(amount), showScrim);
}
