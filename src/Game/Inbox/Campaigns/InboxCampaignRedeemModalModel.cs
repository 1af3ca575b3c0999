using QV.Protocol;

namespace QV;

/// <summary>Presents a campaign that the player has just received. The server is told at once.</summary>
public sealed class InboxCampaignRedeemModalModel(string inboxCampaignId) : SceneModel
{
    public string InboxCampaignId => inboxCampaignId;

    public ThriftServer.Response<InboxCampaignShownResponse> Response { get; } = ThriftServer.Instance.Send(new InboxCampaignShownRequest(inboxCampaignId));

    public override Scene Scene => Scene.InboxCampaignRedeem;
    public override bool IsModal => true;
    public override string AnalyticsDetails => inboxCampaignId;
}
