using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows its object while a gift is waiting.</summary>
public sealed class InboxCampaignVisibilityClaimable : InboxCampaignVisibility
{
    protected override bool IsShown(InboxCampaign campaign, Player player, ITemplateSource view) => campaign.CanClaim(ConfigManager.Data, player);
}
