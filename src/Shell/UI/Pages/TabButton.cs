using Vantorial.Engine;

namespace QV;

/// <summary>Makes a button open its tab. Children of the button show that the tab is open.</summary>
public sealed class TabButton : TabElement
{
    /// <summary>Whether to leave its children unchanged.</summary>
    [Set] public bool IgnoreAutoHide { get; set; }

    /// <summary>Whether its children are shown while the tab is closed instead of while it is open.</summary>
    [Set] public bool Invert { get; set; }

    public override void Setup(AssetLoader? loader, ITemplateSource view, Component source, TabView tabView, string selectedTab)
    {
        var label = LabelIn(view);
        var details = string.IsNullOrEmpty(tabView.AnalyticsFromInfo) ? label : $"{tabView.AnalyticsFromInfo}_{label}";
        Object.Need<DarkenButton>().Setup(OnButtonPressed, label, details);
        if (!IgnoreAutoHide) UpdateAutoHideChildren(label == selectedTab);
    }

    public void UpdateAutoHideChildren(bool isSelected)
    {
        foreach (var child in Object.Children) child.Active = isSelected != Invert;
    }

    public void OnButtonPressed(object? param) => Object.GetAbove<TabView>()?.SelectTab((string)param!);
}
