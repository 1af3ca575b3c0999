using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class ScrollDetailsNavigationButton : ItemNavigationButton
{
    [Set, TemplateSymbol(TemplateSymbolType.ScrollCard)] public string ScrollId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Amount { get; set; } = "";

    protected override SceneModel? DetailsOf(ITemplateSource view) =>
        view.Value(ScrollId) is { Length: > 0 } id ? ScrollDetailsSceneModel.Preview(Data.Scrolls.Need(id), view.Number(Amount, ifEmpty: 0)) : null;
}
