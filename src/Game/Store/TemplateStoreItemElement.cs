namespace QV;

/// <summary>Shows an item of a store in the <see cref="StoreOfferView"/> beside it.</summary>
public sealed class TemplateStoreItemElement : TemplateAssetElement<StoreFrontItem>
{
    public override void Setup(StoreFrontItem? model, AssetLoader? loader, ITemplateSource view) =>
        Object.Need<StoreOfferView>().Setup(model?.InventoryItem, model?.StoreView);
}
