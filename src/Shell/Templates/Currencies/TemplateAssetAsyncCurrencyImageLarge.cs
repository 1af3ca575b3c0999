using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the large picture of a currency in the image beside it when it is loaded.</summary>
public sealed class TemplateAssetAsyncCurrencyImageLarge : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.AsyncCurrencyIconLarge)] public string CurrencyId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<AsyncImage>().Setup(Data.Currencies.GetValueOrDefault(view.Value(CurrencyId))?.LargeAsset);
}
