using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A list of templates that is visible while a gate is open.</summary>
public sealed class TemplateAssetGatedSubviewList : TemplateAssetSubviewList
{
    [Set, TemplateSymbol(TemplateSymbolType.Gates)] public string TemplateGate { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (view.Value(TemplatePrefabList) == "") return;
        if (Gate2Helpers.ShouldShow(TemplateUtilities.NeedGate(view.Value(TemplateGate)))) base.Setup(assetLoader, view, source);
    }
}
