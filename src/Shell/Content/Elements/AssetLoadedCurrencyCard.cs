using Vantorial.Engine;

namespace QV;

public sealed class AssetLoadedCurrencyCard : AssetLoadedCard<CurrencyCard>
{
    [Set] public required string CurrencyId { get; set; }
    [Set] public int Amount { get; set; }

    protected override void Fill(CurrencyCard card) => card.Setup(ConfigManager.Data.Currencies.Need(CurrencyId), card, Amount, showScrim: false);
}
