using Vantorial.Engine;

namespace QV;

public sealed class AssetLoadedCurrencyCard : AssetLoadedCard<CurrencyCard>
{
    [Set] public required string CurrencyId { get; set; }
    [Set] public int Amount { get; set; }
    [Set] public CurrencyCard? CurrencyCard { get; set; }

    protected override CurrencyCard? Card
    {
        get => CurrencyCard;
        set => CurrencyCard = value;
    }

    protected override void Fill(CurrencyCard card) => card.Setup(ConfigManager.Data.Currencies.Need(CurrencyId), card, Amount, showScrim: false);
}
