using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CatalystDetailsNavigationButton : ItemNavigationButton
{
    [Set, TemplateSymbol(TemplateSymbolType.CatalystCard)] public string CatalystId { get; set; } = "";

    /// <summary>The required amount.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Amount { get; set; } = "";

    protected override SceneModel? DetailsOf(ITemplateSource view) =>
        view.Value(CatalystId) is { Length: > 0 } id ? new CatalystDetailsModel(Data.Catalysts.Need(id).CatalystId, view.Number(Amount, ifEmpty: 0)) : null;
}
