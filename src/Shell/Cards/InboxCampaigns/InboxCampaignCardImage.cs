using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class InboxCampaignCardImage : InboxCampaignCardElement
{
    public override void Setup(InboxCampaign? campaign, Component source, double amount, Color scrimColor) =>
        ShowAsset(ConfigManager.Data.Assets.GetValueOrDefault(campaign?.IconAssetId ?? ""), scrimColor);

    public override void Reset() => ResetAsset();
}
