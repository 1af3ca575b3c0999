using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class GiftCard : ItemCard
{
    public void Setup(Gift gift, Component source, double amount, bool isReceived, bool showScrim) => Show(gift.IconAssetId, AmountText(amount), showScrim);
}
