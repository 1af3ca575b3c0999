using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it claim the next gift of a campaign, and show it. Does nothing before the gift is due.</summary>
public sealed class ClaimInboxCampaignButton : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.InboxCampaign)] public string InboxCampaignId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<DarkenButton>().Setup(OnButtonPressed, view.Value(InboxCampaignId));

    public void OnButtonPressed(object? param)
    {
        if (param is string id && Data.InboxCampaigns.TryGetValue(id, out var campaign) && campaign.CanClaim(Data, ProfileManager.Player))
            ModalManager.Instance.PushModal(new InboxCampaignClaimModalModel(id, ThriftServer.Instance.Send(new ClaimInboxCampaignRequest(id))));
    }
}
