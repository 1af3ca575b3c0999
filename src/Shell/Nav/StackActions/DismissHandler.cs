using Vantorial.Engine;

namespace QV;

/// <summary>The base of handlers for buttons in configured views that close what is above the screen.</summary>
public abstract class DismissHandler : StackActionHandler, ITemplateAssetElement
{
    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    public virtual void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) { }

    protected void LogTap()
    {
        var name = GetType().Name;
        Analytics.Instance.AddButtonPress(name, longPress: false);
        Analytics.Instance.NavigationButtonPress(AnalyticsFromScene.ToString(), AnalyticsFromInfo ?? "", name);
    }
}
