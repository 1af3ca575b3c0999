using Vantorial.Engine;

namespace QV;

/// <summary>Sets up the elements below it that show the player's subscription.</summary>
public sealed class TemplateVipPlayerView : TemplateAssetElement
{
    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        foreach (var element in Object.GetAllBelow<VipPlayerElement>(inactiveToo: true)) element.Setup(assetLoader, ProfileManager.Player, source, view);
    }
}
