using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the small, preloaded icon of the currency that an offer costs.</summary>
public sealed class TemplateOfferCostCurrencyImage : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.CostCurrencyImageOffer)] public string OfferId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (OfferUtil.GetCostCurrency(view.Value(OfferId)) is { } currency) Object.Need<Image>().Picture =
            assetLoader.NeedAsset<Picture>(currency.SmallAssetId);
    }
}
