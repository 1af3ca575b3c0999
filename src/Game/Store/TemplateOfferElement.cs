using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows an offer in the <see cref="StoreOfferView"/> beside it, by its id alone.</summary>
public sealed class TemplateOfferElement : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Offer)] public string OfferId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var id = view.Value(OfferId);
        Object.Need<StoreOfferView>().Setup(Data.StoreInventories.Values.SelectMany(static items => items).FirstOrDefault(item => item.OfferId == id));
    }
}
