using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the small picture of a currency in the image beside it when it is loaded.</summary>
public sealed class TemplateAssetAsyncCurrencyImageSmall : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.AsyncCurrencyIconSmall)] public string CurrencyId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<AsyncImage>().Setup(Data.Currencies.GetValueOrDefault(view.Value(CurrencyId))?.Asset);
}
