using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open the page of the hero that the template's symbols describe.</summary>
public sealed class HeroDetailsNavigationButton : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.HeroCard)] public string HeroId { get; set; } = "";

    /// <summary>Counted from 1.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Level { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string AwakeningLevel { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var (id, level, awakening) = (view.Value(HeroId), view.Number(Level, ifEmpty: 1), view.Number(AwakeningLevel, ifEmpty: 0));
        Object.GetOrAdd<DarkenButton>().Setup(_ => Open($"{id}/{level}:{awakening}"));
    }

    private void Open(string hero)
    {
        if (HeroDetailsSceneModel.ForKind(hero) is not { } model) return;
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{Scene.HeroDetails}", hero);
        SceneManager.Instance.PushScene(model);
    }
}
