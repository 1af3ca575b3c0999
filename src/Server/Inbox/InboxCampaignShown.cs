using QV.Protocol;

namespace QV.Server;

/// <summary>Marks the start of an inbox campaign as shown.</summary>
public sealed class InboxCampaignShown : Handler<InboxCampaignShownRequest, InboxCampaignShownResponse>
{
    public override InboxCampaignShownResponse Handle(InboxCampaignShownRequest request, Player player)
    {
        player.Profile.InboxCampaignsToShow?.RemoveAll(id => id == request.InboxCampaignId);
        return new();
    }
}
