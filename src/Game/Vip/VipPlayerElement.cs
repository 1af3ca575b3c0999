using Vantorial.Engine;

namespace QV;

/// <summary>Shows one aspect of a player's subscription, below a <see cref="TemplateVipPlayerView"/>.</summary>
public abstract class VipPlayerElement : Component
{
    public abstract void Setup(AssetLoader? assetLoader, Profile.Player player, Component source, ITemplateSource view);
}
