using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <inheritdoc/>
public sealed class TemplateStoreOfferView : TemplateStoreOffer
{
    [Set, TemplateSymbol(TemplateSymbolType.Store)] public string StoreId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Offer)] public string OfferId { get; set; } = "";

    protected override StoreInventoryItem? FindItem(ITemplateSource view) => TemplateAssetStoreOfferInventory.Find(view.Value(StoreId), view.Value(OfferId));
}
