using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one other template. What contains it takes the size that this template asks for.</summary>
public sealed class TemplateAssetSubview : TemplateAssetElement, ITemplateAssetElementRecycler, ILayoutElement, ILayoutGroup, ILayoutIgnorer
{
    private readonly SubviewSizes _sizes = new();
    private TemplateAssetView? _subviewContent;

    [Set, TemplateSymbol(TemplateSymbolType.TemplatePrefab)] public string TemplatePrefabId { get; set; } = "";
    [Set] public bool IgnoreLayout { get; set; }

    bool ILayoutIgnorer.IgnoresLayout => IgnoreLayout;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (view.Value(TemplatePrefabId) is not { Length: > 0 } id)
        {
            this.TouchLayout();
            return;
        }
        var prefab = Data.TemplatePrefabs.Need(id);
        if (Gate2Helpers.ShouldHide(prefab.Gate2)) return;
        _subviewContent = this.MakeSubview(assetLoader, prefab, source);
        this.TouchLayout();
    }

    public void Recycle()
    {
        if (!_subviewContent.IsAlive()) return;
        _subviewContent.Destroy();
        _subviewContent = null;
        this.TouchLayout();
    }

    public void Measure(Axis axis) => _sizes.Measure(_subviewContent, axis);
    public float MinSize(Axis axis) => _sizes[LayoutSize.Min, axis];
    public float PreferredSize(Axis axis) => _sizes[LayoutSize.Preferred, axis];
    public float FlexibleSize(Axis axis) => _sizes[LayoutSize.Flexible, axis];

    /// <summary>The template fills the rectangle by itself.</summary>
    void ILayoutController.Arrange(Axis axis) { }
}
