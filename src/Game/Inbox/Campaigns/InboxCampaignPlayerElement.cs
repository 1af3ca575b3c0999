using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one aspect of a campaign, below an <see cref="InboxCampaignPlayerView"/>.</summary>
public abstract class InboxCampaignPlayerElement : Component
{
    /// <param name="source">Runs the element's routines.</param>
    public abstract void Setup(AssetLoader? assetLoader, InboxCampaign campaign, Player player, Component source, ITemplateSource view);
}
