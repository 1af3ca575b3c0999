using Vantorial.Engine;

namespace QV;

/// <summary>Gives the button beside it an action, in views from the configuration.</summary>
public abstract class TemplateButton : TemplateAssetElement
{
    /// <summary>The name in the history of presses; by default, the object's name.</summary>
    protected virtual string? AnalyticsDetails => string.IsNullOrEmpty(AnalyticsFromInfo) ? null : AnalyticsFromInfo;

    protected bool IsInModal => Object.GetAbove<IModalController>() is not null;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed, null, AnalyticsDetails);

    public abstract void OnButtonPressed(object? param);

    protected void LogNavigation(string toScreen, string toInfo = "", string toTuid = "", string? fromInfo = null) =>
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", fromInfo ?? AnalyticsFromInfo ?? "", toScreen, toInfo, toTuid: toTuid);
}
