using Vantorial.Engine;

namespace QV;

public sealed class AssetLoadedCatalystCard : AssetLoadedCard<CatalystCard>
{
    [Set] public required string CatalystId { get; set; }
    [Set] public int Amount { get; set; }

    /// <summary>0 if no amount is required.</summary>
    [Set] public int RequiredAmount { get; set; }
    [Set] public CatalystCard? CatalystCard { get; set; }

    protected override CatalystCard? Card
    {
        get => CatalystCard;
        set => CatalystCard = value;
    }

    protected override void Fill(CatalystCard card) =>
        card.Setup(ConfigManager.Data.Catalysts.Need(CatalystId), card, Amount, RequiredAmount, showScrim: false);
}
