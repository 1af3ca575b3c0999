using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class InboxCampaignCard : PictureCard
{
    public void Setup(InboxCampaign campaign, Component source, double amount, bool showScrim) =>
        Show(ConfigManager.Data.Assets.GetValueOrDefault(campaign.IconAssetId ?? ""), campaign.Display, amount, showScrim);
}
