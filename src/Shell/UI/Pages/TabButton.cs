using Vantorial.Engine;

namespace QV;

/// <summary>On a button: opens its tab. The button's children show that it is open.</summary>
public sealed class TabButton : TabElement
{
    /// <summary>Its children stay as they are.</summary>
    [Set] public bool IgnoreAutoHide { get; set; }

    /// <summary>Its children show that the tab is not open.</summary>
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
