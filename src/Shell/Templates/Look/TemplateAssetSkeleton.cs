using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A puppet that was loaded before, on the figure beside it.</summary>
public sealed class TemplateAssetSkeleton : TemplateAssetElement
{
    private string? _lastAssetId;

    [Set, TemplateSymbol(TemplateSymbolType.Skeleton)] public string SkeletonAssetId { get; set; } = "";

    /// <summary>The same one goes on with what it does.</summary>
    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var id = view.Value(SkeletonAssetId);
        if (id == _lastAssetId) return;
        Object.Need<Figure>().Data = assetLoader.NeedAsset<FigureData>(id);
        _lastAssetId = id;
    }
}
