using QV.Config;

namespace QV;

/// <summary>Shows the picture of a product.</summary>
public sealed class StoreProductCardItem : TemplateAssetElement<StoreProduct>
{
    public override void Setup(StoreProduct? model, AssetLoader? loader, ITemplateSource view) =>
        Object.GetOrAdd<AsyncImage>().Setup(ConfigManager.Data.Assets.GetValueOrDefault(model?.AssetId ?? ""));
}
