using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the popover of a mission. Its layout size is that of the popover.</summary>
public sealed class TemplateMissionSubview : TemplateAssetElement<Mission>, IElementPopoverGuide, ILayoutIgnorer
{
    [Set] public bool IgnoreLayout { get; set; }

    /// <summary>Set it before the view. It is passed on to all elements in the popover.</summary>
    public PopoverDirection PopoverDirection { get; set; }

    bool ILayoutIgnorer.IgnoresLayout => IgnoreLayout;

    public override void Setup(Mission? model, AssetLoader? loader, ITemplateSource view)
    {
        if (model is null || string.IsNullOrEmpty(model.PopoverAssetId)) return;
        var popover = loader.NeedAsset<ObjectTemplate>(model.PopoverAssetId).Make(Object);
        popover.Rect.Fill();
        foreach (var guide in popover.GetAllBelow<IElementPopoverGuide>(inactiveToo: true)) guide.PopoverDirection = PopoverDirection;
        var content = popover.Need<TemplateAssetView>();
        content.AnalyticsInfo = AnalyticsFromInfo;
        Object.GetOrAdd<SubviewFrame>().Show(content);
        var templates = model.PopoverTemplateIds ?? [];
        if (content is TemplateMissionView mission) mission.Setup(model, loader, templates);
        else content.Setup(loader, templates);
    }
}
