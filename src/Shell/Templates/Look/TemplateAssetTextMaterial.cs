using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Applies a configured effect to the label beside it.</summary>
public sealed class TemplateAssetTextMaterial : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.FontMaterial)] public string FontAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<Label>().Material = assetLoader.NeedAsset<Material>(view.Value(FontAssetId));
}
