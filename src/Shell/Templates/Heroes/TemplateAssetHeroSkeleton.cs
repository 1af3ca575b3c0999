using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a preloaded hero on the figure beside it. If the hero is unchanged, its animation continues.
/// </summary>
public sealed class TemplateAssetHeroSkeleton : TemplateAssetElement
{
    private string? _lastAssetId;

    [Set, TemplateSymbol(TemplateSymbolType.HeroSkeleton)] public string HeroId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var id = view.Value(HeroId);
        if (id == _lastAssetId) return;
        Object.Need<Figure>().Data = assetLoader?.GetSync<FigureData>(Data.HeroAssets.Need(id).GetAnimAssetPath());
        _lastAssetId = id;
    }
}
