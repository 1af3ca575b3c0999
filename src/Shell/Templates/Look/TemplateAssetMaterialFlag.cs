using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Chooses one of two effects for the drawable beside it, such as grey for sold-out items.</summary>
public sealed class TemplateAssetMaterialFlag : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Flag { get; set; } = "";
    [Set] public bool Invert { get; set; }
    [Set] public Material? TrueMaterial { get; set; }
    [Set] public Material? FalseMaterial { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        SetMaterial(view.Flag(Flag) != Invert ? TrueMaterial : FalseMaterial);

    public void SetMaterial(Material? material)
    {
        if (Get<Drawable>() is { } drawable) drawable.Material = material;
    }
}
