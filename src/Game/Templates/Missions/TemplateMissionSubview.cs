using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the popover of a mission. What contains it takes the size that the popover asks for.</summary>
public sealed class TemplateMissionSubview : TemplateAssetElement<Mission>, ITemplateAssetElementRecycler, IElementPopoverGuide, ILayoutElement, ILayoutGroup, ILayoutIgnorer
{
    private readonly SubviewSizes _sizes = new();
    private TemplateAssetView? _subviewContent;

    [Set] public bool IgnoreLayout { get; set; }

    /// <summary>Set before the view is; everything in the popover hears of it.</summary>
    public PopoverDirection PopoverDirection { get; set; }

    bool ILayoutIgnorer.IgnoresLayout => IgnoreLayout;

    public override void Setup(Mission? model, AssetLoader? loader, ITemplateSource view)
    {
        this.TouchLayout();
        if (model is null || string.IsNullOrEmpty(model.PopoverAssetId)) return;
        var popover = loader.NeedAsset<ObjectTemplate>(model.PopoverAssetId).Make(Object);
        popover.Rect.Fill();
        _subviewContent = popover.Need<TemplateAssetView>();
        _subviewContent.AnalyticsInfo = AnalyticsFromInfo;
        foreach (var guide in popover.GetAllBelow<IElementPopoverGuide>(inactiveToo: true)) guide.PopoverDirection = PopoverDirection;
        var templates = model.PopoverTemplateIds ?? [];
        if (_subviewContent is TemplateMissionView mission) mission.Setup(model, loader, templates);
        else _subviewContent.Setup(loader, templates);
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

    /// <summary>The popover fills the rectangle by itself.</summary>
    void ILayoutController.Arrange(Axis axis) { }
}
