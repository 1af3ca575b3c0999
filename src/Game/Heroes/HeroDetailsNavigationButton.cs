using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class HeroDetailsNavigationButton : ItemNavigationButton
{
    [Set, TemplateSymbol(TemplateSymbolType.HeroCard)] public string HeroId { get; set; } = "";

    /// <summary>Counted from 1.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Level { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string AwakeningLevel { get; set; } = "";

    protected override SceneModel? DetailsOf(ITemplateSource view) => HeroDetailsSceneModel.ForKind(
        $"{view.Value(HeroId)}/{view.Number(Level, ifEmpty: 1)}:{view.Number(AwakeningLevel, ifEmpty: 0)}");
}
