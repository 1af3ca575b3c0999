using Vantorial.Engine;

namespace QV;

public sealed class AssetLoadedGiftCard : AssetLoadedCard<GiftCard>
{
    [Set] public required string GiftId { get; set; }
    [Set] public int Amount { get; set; }
    [Set] public GiftCard? GiftCard { get; set; }

    protected override GiftCard? Card
    {
        get => GiftCard;
        set => GiftCard = value;
    }

    protected override void Fill(GiftCard card) => card.Setup(ConfigManager.Data.Gifts.Need(GiftId), card, Amount, isReceived: false, showScrim: false);
}
