using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Begins a campaign of the inbox again.</summary>
public sealed class InboxCampaignResetClaim : Handler<InboxCampaignResetClaimRequest, InboxCampaignResetClaimResponse>
{
    public override InboxCampaignResetClaimResponse Handle(InboxCampaignResetClaimRequest request, Player player)
    {
        if (request.InboxCampaignId is not { } id || !player.Game.Config.InboxCampaigns.ContainsKey(id))
            throw new Refusal($"there is no campaign {request.InboxCampaignId}");
        player.CampaignClaims.Remove(id);
        player.Grant(new Reward(id, LootItemType.InboxCampaign, 1));
        return new();
    }
}
