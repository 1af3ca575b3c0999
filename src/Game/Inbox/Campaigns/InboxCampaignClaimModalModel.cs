using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>Shows the gift of a campaign that was just claimed.</summary>
/// <param name="claimResponse">The response to the claim, which may still be on its way. Null for samples.</param>
public sealed class InboxCampaignClaimModalModel(string inboxCampaignId, ThriftServer.Response<ClaimInboxCampaignResponse>? claimResponse) : SceneModel
{
    public string InboxCampaignId => inboxCampaignId;
    public ThriftServer.Response<ClaimInboxCampaignResponse>? ClaimResponse => claimResponse;

    public List<Reward> Rewards { get; set; } = [];

    /// <summary>The next gifts that are greater than the others.</summary>
    public List<ClaimHighlight> HighlightRewards { get; set; } = [];

    public override Scene Scene => Scene.InboxCampaignClaimModal;
    public override bool IsModal => true;
    public override string AnalyticsDetails => inboxCampaignId;
}
