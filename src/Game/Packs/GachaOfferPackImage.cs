using QV.Config;

namespace QV;

/// <summary>Shows the picture of the pack.</summary>
public sealed class GachaOfferPackImage : TemplateAssetElement<GachaOffer>
{
    public override void Setup(GachaOffer? model, AssetLoader? loader, ITemplateSource view)
    {
        if (model?.GachaPacks.FirstOrDefault() is { } pack) Object.GetOrAdd<AsyncImage>().Setup(ConfigManager.Data.Assets.GetValueOrDefault(pack.AssetId));
    }
}
