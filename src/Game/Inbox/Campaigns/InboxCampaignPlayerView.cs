using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Stands for one campaign in any configured view, and sets up the <see cref="InboxCampaignPlayerElement"/>s below it,
/// also when the next claim is due.
/// </summary>
public sealed class InboxCampaignPlayerView : TemplateAssetElement, ITemplateAssetElementRefresh
{
    private Action _setup = static () => { };

    [Set, TemplateSymbol(TemplateSymbolType.InboxCampaign)] public string InboxCampaignId { get; set; } = "";

    public DateTime NextRefreshTime { get; private set; } = DateTime.MaxValue;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var id = view.Value(InboxCampaignId);
        _setup = () =>
        {
            var (campaign, player) = (Data.InboxCampaigns.Need(id), ProfileManager.Player);
            foreach (var element in Object.GetAllBelow<InboxCampaignPlayerElement>(inactiveToo: true))
                element.Setup(assetLoader, campaign, player, source, view);
            NextRefreshTime = campaign.GetNextClaimTime(player) is var due && due > ServerTimeManager.Instance.GetUTC() ? due : DateTime.MaxValue;
        };
        _setup();
    }

    public void Refresh() => _setup();
}
