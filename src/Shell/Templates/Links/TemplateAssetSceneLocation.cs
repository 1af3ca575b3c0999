using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open a place of the game, such as "Store/Gem". A place that there isn't opens nothing.</summary>
public sealed class TemplateAssetSceneLocation : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.SceneLocation)] public string SceneLocation { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => Object.Need<DarkenButton>().Setup(OnButtonPressed, view.Value(SceneLocation));

    public void OnButtonPressed(object? param)
    {
        if (param is not string location || NavigationUtil.ModelForSceneLocation(location, AnalyticsFromScene, AnalyticsFromInfo ?? "") is not { } model) return;
        // Screens are noted by the history itself.
        if (model.IsModal) Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{model.Scene}", location);
        NavigationUtil.Open(model);
    }
}
