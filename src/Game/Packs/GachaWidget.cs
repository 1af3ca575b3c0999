using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a pack in any configured view, with the same elements as a <see cref="GachaOfferView"/>, and opens its page.</summary>
public sealed class GachaWidget : GachaDetailsNavigationWidget
{
    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        base.Setup(assetLoader, view, source);
        foreach (var element in Object.GetAllBelow<TemplateAssetElement<GachaOffer>>(inactiveToo: true)) element.Setup(Offer, assetLoader, view);
    }
}
