using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows all templates of a list. A layout group beside it arranges them.</summary>
public class TemplateAssetSubviewList : TemplateAssetElement, ITemplateAssetElementRecycler
{
    private readonly List<TemplateAssetView> _subviews = [];

    [Set, TemplateSymbol(TemplateSymbolType.TemplatePrefabList)] public string TemplatePrefabList { get; set; } = "";

    public IReadOnlyList<TemplateAssetView> Subviews => _subviews;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        foreach (var prefab in TemplateUtilities.StringToTemplatePrefabList(view.Value(TemplatePrefabList)))
        {
            if (Gate2Helpers.ShouldHide(prefab.Gate2)) continue;
            try { _subviews.Add(this.MakeSubview(assetLoader, prefab, source)); }
            catch (Exception error) { TemplateUtilities.Complain(view, this, error); }
        }
    }

    public void Recycle()
    {
        foreach (var subview in _subviews) subview.Live()?.Destroy();
        _subviews.Clear();
    }
}
