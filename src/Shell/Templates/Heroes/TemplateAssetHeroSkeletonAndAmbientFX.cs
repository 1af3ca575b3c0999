using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a preloaded hero with its ambient effects on the figure beside it.</summary>
public sealed class TemplateAssetHeroSkeletonAndAmbientFX : TemplateAssetElement
{
    private string? _lastAssetId;

    [Set, TemplateSymbol(TemplateSymbolType.HeroSkeletonAndAmbientFX)] public string HeroId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var id = view.Value(HeroId);
        if (id == _lastAssetId) return;
        var hero = Data.HeroAssets.Need(id);
        Object.Need<Figure>().Data = assetLoader?.GetSync<FigureData>(hero.GetAnimAssetPath());
        Object.GetOrAdd<AsyncAmbientFX>().Setup(hero.BundleId, hero.GetAmbientFxAssetPath(), AssetType.HeroAmbientFX);
        _lastAssetId = id;
    }
}
