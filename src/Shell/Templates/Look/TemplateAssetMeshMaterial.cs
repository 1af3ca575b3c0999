using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Draws the mesh beside it with an effect of the configuration.</summary>
public sealed class TemplateAssetMeshMaterial : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.FontMaterial)] public string MaterialAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<Mesh>().Material = assetLoader.NeedAsset<Material>(view.Value(MaterialAssetId));
}
