using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class InboxCampaignCard : ItemCard
{
    public void Setup(InboxCampaign campaign, Component source, double amount, bool showScrim) => Show(campaign.IconAssetId, AmountText(amount), showScrim);
}
