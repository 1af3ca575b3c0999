using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Draws the label beside it with an effect of the configuration.</summary>
public sealed class TemplateAssetTextMaterial : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.FontMaterial)] public string FontAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<Label>().Material = assetLoader.NeedAsset<Material>(view.Value(FontAssetId));
}
