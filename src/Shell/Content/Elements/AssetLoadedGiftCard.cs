using Vantorial.Engine;

namespace QV;

public sealed class AssetLoadedGiftCard : AssetLoadedCard<GiftCard>
{
    [Set] public required string GiftId { get; set; }
    [Set] public int Amount { get; set; }

    protected override void Fill(GiftCard card) => card.Setup(ConfigManager.Data.Gifts.Need(GiftId), card, Amount, isReceived: false, showScrim: false);
}
