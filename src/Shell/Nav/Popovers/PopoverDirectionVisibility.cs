using Vantorial.Engine;

namespace QV;

/// <summary>A part of a popover that is shown only for one side or, inverted, for all others.</summary>
public sealed class PopoverDirectionVisibility : Component, ITemplateAssetElement, IElementPopoverGuide
{
    [Set] public PopoverDirection ShowDirection { get; set; }
    [Set] public bool Invert { get; set; }

    public PopoverDirection PopoverDirection { get; set; }
    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    public void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => Object.Active = ShowDirection == PopoverDirection != Invert;
}
