using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the large, preloaded icon of the currency that an offer costs.</summary>
public sealed class TemplateOfferCostCurrencyImageLarge : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.CostCurrencyImageLargeOffer)] public string OfferId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (OfferUtil.GetCostCurrency(view.Value(OfferId)) is { } currency) Object.Need<Image>().Picture =
            assetLoader.NeedAsset<Picture>(currency.LargeAssetId);
    }
}
