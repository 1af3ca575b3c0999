using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows its object while the campaign is listed.</summary>
public sealed class InboxCampaignVisibilityActive : InboxCampaignVisibility
{
    protected override bool IsShown(InboxCampaign campaign, Player player, ITemplateSource view) => campaign.IsVisible(ConfigManager.Data, player);
}
