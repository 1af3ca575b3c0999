using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a configured stage in the window beside it, or another one if the game is older than the content and lacks it.</summary>
public sealed class TemplateAssetStage : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.AsyncSprite)] public string StageAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (view.Value(StageAssetId) is not { Length: > 0 } id) return;
        var asset = Data.Assets.Need(id);
        var path = asset.GetAssetPath();
        var isMissing = string.IsNullOrEmpty(asset.BundleId) && !World.Service<Assets>().Exists(path);
        Object.Need<StageWindow>().Show(isMissing ? BattlePlace.StageOf("") : path, asset.BundleId);
    }
}
