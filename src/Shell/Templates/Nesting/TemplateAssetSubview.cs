using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows another template. Its layout size is that of the template.</summary>
public sealed class TemplateAssetSubview : TemplateAssetElement, ILayoutIgnorer
{
    [Set, TemplateSymbol(TemplateSymbolType.TemplatePrefab)] public string TemplatePrefabId { get; set; } = "";
    [Set] public bool IgnoreLayout { get; set; }

    bool ILayoutIgnorer.IgnoresLayout => IgnoreLayout;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (view.Value(TemplatePrefabId) is not { Length: > 0 } id) return;
        var prefab = Data.TemplatePrefabs.Need(id);
        if (Gate2Helpers.ShouldShow(prefab.Gate2)) Object.GetOrAdd<SubviewFrame>().Show(this.MakeSubview(assetLoader, prefab, source));
    }
}
