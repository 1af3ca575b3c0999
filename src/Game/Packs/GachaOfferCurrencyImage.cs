using QV.Config;

namespace QV;

/// <summary>Shows the icon of the currency that the pack costs.</summary>
public sealed class GachaOfferCurrencyImage : TemplateAssetElement<GachaOffer>
{
    public override void Setup(GachaOffer? model, AssetLoader? loader, ITemplateSource view) =>
        Object.GetOrAdd<AsyncImage>().Setup(ConfigManager.Data.Currencies.GetValueOrDefault(model?.CurrencyId ?? "")?.Asset);
}
