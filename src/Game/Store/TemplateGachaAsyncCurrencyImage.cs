using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the icon of the currency that a pack costs, and loads it in the background.</summary>
public sealed class TemplateGachaAsyncCurrencyImage : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";
    [Set] public bool Large { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var currency = Data.Currencies.GetValueOrDefault(Data.GachaOffers[view.Value(GachaOfferId)].CurrencyId);
        Object.GetOrAdd<AsyncImage>().Setup(Large ? currency?.LargeAsset : currency?.Asset);
    }
}
