using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while its tab is open, or while it is closed.</summary>
public sealed class TabVisibility : TabElement
{
    [Set] public bool Invert { get; set; }

    public override void Setup(AssetLoader? loader, ITemplateSource view, Component source, TabView tabView, string selectedTab) =>
        Object.Active = (LabelIn(view) == selectedTab) != Invert;
}
