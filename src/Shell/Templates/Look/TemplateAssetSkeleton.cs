using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a preloaded figure in the component beside it.</summary>
public sealed class TemplateAssetSkeleton : TemplateAssetElement
{
    private string? _lastAssetId;

    [Set, TemplateSymbol(TemplateSymbolType.Skeleton)] public string SkeletonAssetId { get; set; } = "";

    /// <summary>If the figure is unchanged, its animation continues.</summary>
    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var id = view.Value(SkeletonAssetId);
        if (id == _lastAssetId) return;
        Object.Need<Figure>().Data = assetLoader.NeedAsset<FigureData>(id);
        _lastAssetId = id;
    }
}
