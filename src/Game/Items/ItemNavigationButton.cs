using Vantorial.Engine;

namespace QV;

/// <summary>Makes its object a button that leads to the page of an item.</summary>
public abstract class ItemNavigationButton : TemplateAssetElement
{
    /// <returns>Null if the template names no item.</returns>
    protected abstract SceneModel? DetailsOf(ITemplateSource view);

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var details = DetailsOf(view);
        Object.GetOrAdd<DarkenButton>().Setup(_ =>
        {
            if (details is null) return;
            Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo, $"{details.Scene}", details.AnalyticsDetails);
            CardUtil.Open(details);
        });
    }
}
