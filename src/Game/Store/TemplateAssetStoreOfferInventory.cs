using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows an item of a store in the <see cref="StoreOfferView"/> beside it, even if it is sold out.</summary>
public sealed class TemplateAssetStoreOfferInventory : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Store)] public string StoreId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Offer)] public string OfferId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<StoreOfferView>().Setup(Find(view.Value(StoreId), view.Value(OfferId)));

    internal static StoreInventoryItem? Find(string storeId, string offerId)
    {
        var item = Data.StoreInventories.GetValueOrDefault(storeId)?.Find(item => item.OfferId == offerId);
        if (item is null && offerId != "")
            Vantorial.Engine.World.Current.Log.Warning($"the store \"{storeId}\" has no offer \"{offerId}\", so its view is hidden");
        return item;
    }
}
