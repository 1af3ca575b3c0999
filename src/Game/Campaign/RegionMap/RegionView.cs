using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a region in all elements below it.</summary>
public sealed class RegionView : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Region)] public string RegionId { get; set; } = "";

    /// <summary>Unknown ids leave the elements unchanged.</summary>
    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (Data.Regions.GetValueOrDefault(view.Value(RegionId)) is not { } region) return;
        foreach (var element in Object.GetAllBelow<RegionElement>(inactiveToo: true)) element.Setup(region, assetLoader, source);
    }
}
