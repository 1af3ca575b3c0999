using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The base of elements that show their object in a certain state of the campaign.</summary>
public abstract class InboxCampaignVisibility : InboxCampaignPlayerElement
{
    [Set] public bool Invert { get; set; }

    public override void Setup(AssetLoader? assetLoader, InboxCampaign campaign, Player player, Component source, ITemplateSource view) =>
        Object.Active = IsShown(campaign, player, view) != Invert;

    protected abstract bool IsShown(InboxCampaign campaign, Player player, ITemplateSource view);
}
