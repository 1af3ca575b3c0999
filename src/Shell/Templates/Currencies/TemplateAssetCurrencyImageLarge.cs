using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the large, preloaded picture of a currency in the image beside it.</summary>
public sealed class TemplateAssetCurrencyImageLarge : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.CurrencyIconLarge)] public string CurrencyId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (Data.Currencies.GetValueOrDefault(view.Value(CurrencyId)) is { } currency)
            Object.Need<Image>().Picture = assetLoader.NeedAsset<Picture>(currency.LargeAssetId);
    }
}
