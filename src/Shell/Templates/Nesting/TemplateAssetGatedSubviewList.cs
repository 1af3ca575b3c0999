using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A list of templates that shows while a condition of the configuration holds.</summary>
public sealed class TemplateAssetGatedSubviewList : TemplateAssetSubviewList
{
    [Set, TemplateSymbol(TemplateSymbolType.Gates)] public string TemplateGate { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (view.Value(TemplatePrefabList) == "") return;
        if (Gate2Helpers.ShouldShow(TemplateUtilities.NeedGate(view.Value(TemplateGate)))) base.Setup(assetLoader, view, source);
    }
}
