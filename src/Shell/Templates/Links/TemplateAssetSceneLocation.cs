using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Makes the button beside it open a screen by name, such as "Store/Gem". Does nothing if there is no such place.
/// </summary>
public sealed class TemplateAssetSceneLocation : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.SceneLocation)] public string SceneLocation { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<DarkenButton>().Setup(OnButtonPressed, view.Value(SceneLocation));

    public void OnButtonPressed(object? param)
    {
        if (param is not string location || NavigationUtil.ModelForSceneLocation(location, AnalyticsFromScene, AnalyticsFromInfo ?? "") is not { } model)
            return;
        // The navigation history records full screens by itself.
        if (model.IsModal) Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{model.Scene}", location);
        else NavigationUtil.LeaveModal(this);
        NavigationUtil.Open(model);
    }
}
