namespace QV;

/// <summary>Makes the <see cref="OfferBuyButton"/> beside it sell an item of a store.</summary>
public sealed class TemplateStoreItemBuy : TemplateAssetElement<StoreFrontItem>
{
    public override void Setup(StoreFrontItem? model, AssetLoader? loader, ITemplateSource view)
    {
        if (model is not null) Object.Need<OfferBuyButton>().Setup(model.InventoryItem, model.StoreView);
    }
}
