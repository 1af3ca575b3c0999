using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Applies a configured effect to the mesh beside it.</summary>
public sealed class TemplateAssetMeshMaterial : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.FontMaterial)] public string MaterialAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<Mesh>().Material = assetLoader.NeedAsset<Material>(view.Value(MaterialAssetId));
}
