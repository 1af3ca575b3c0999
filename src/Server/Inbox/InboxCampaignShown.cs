using QV.Protocol;

namespace QV.Server;

/// <summary>The player has seen that a campaign has begun; it is not shown again.</summary>
public sealed class InboxCampaignShown : Handler<InboxCampaignShownRequest, InboxCampaignShownResponse>
{
    public override InboxCampaignShownResponse Answer(InboxCampaignShownRequest ask, Player player)
    {
        player.Profile.InboxCampaignsToShow?.RemoveAll(id => id == ask.InboxCampaignId);
        return new();
    }
}
