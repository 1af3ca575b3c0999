using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows an offer in the <see cref="StoreOfferView"/> beside it, by its id alone.</summary>
public sealed class TemplateOfferElement : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Offer)] public string OfferId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<StoreOfferView>().Setup(StoreInventoryItem.ForOffer(Data, view.Value(OfferId)));
}
