using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The base of elements about the next of several numbers of claims. Each finds its campaign itself.</summary>
public abstract class InboxCampaignMilestone : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.InboxCampaign)] public string InboxCampaignId { get; set; } = "";

    /// <summary>The numbers, in ascending order: "&lt;3,7&gt;".</summary>
    [Set, TemplateSymbol(TemplateSymbolType.InboxCampaignClaimIndexList)] public string TargetList { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var (campaign, player) = (Data.InboxCampaigns.Need(view.Value(InboxCampaignId)), ProfileManager.Player);
        var claims = campaign.GetClaimIndex(player);
        Show(campaign, player, TemplateUtilities.StringToIntList(view.Value(TargetList)).Find(target => target > claims));
    }

    /// <param name="milestone">0 if the player has passed the last one.</param>
    protected abstract void Show(InboxCampaign campaign, Player player, int milestone);
}
