using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it lead to a place of the game, such as "Store/Gem".</summary>
public sealed class TemplateAssetSceneLocation : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.SceneLocation)] public string SceneLocation { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<DarkenButton>().Setup(OnButtonPressed, view.Value(SceneLocation));

    public void OnButtonPressed(object? param)
    {
        if (param is not string { Length: > 0 } location || NavigationUtil.ModelForSceneLocation(location) is not { } model) return;
        if (NavigationUtil.IsModal(model.Scene)) NavigationHistory.Current.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{model.Scene}", location);
        NavigationUtil.Open(model);
    }
}
