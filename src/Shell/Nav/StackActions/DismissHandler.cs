using Vantorial.Engine;

namespace QV;

/// <summary>For buttons of views that the configuration words: takes away what lies above the screen.</summary>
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
