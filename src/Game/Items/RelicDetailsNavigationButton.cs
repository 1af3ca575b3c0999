using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class RelicDetailsNavigationButton : ItemNavigationButton
{
    [Set, TemplateSymbol(TemplateSymbolType.RelicCard)] public string RelicId { get; set; } = "";

    /// <summary>Counted from 1.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Level { get; set; } = "";

    protected override SceneModel? DetailsOf(ITemplateSource view) =>
        view.Value(RelicId) is { Length: > 0 } id ? RelicDetailsSceneModel.Preview(id, view.Number(Level, ifEmpty: 1) - 1) : null;
}
