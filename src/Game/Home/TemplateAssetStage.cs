using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a configured stage in the window beside it.</summary>
public sealed class TemplateAssetStage : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.AsyncSprite)] public string StageAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (view.Value(StageAssetId) is { Length: > 0 } id) Object.Need<StageWindow>().Show(Data.Assets.Need(id));
    }
}
