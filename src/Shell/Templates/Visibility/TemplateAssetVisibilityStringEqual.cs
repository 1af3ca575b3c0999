using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if two symbols have equal values.</summary>
public sealed class TemplateAssetVisibilityStringEqual : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.StringPrimitive)] public string StringA { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.StringPrimitive)] public string StringB { get; set; } = "";
    [Set] public bool CaseSensitive { get; set; }
    [Set] public bool Invert { get; set; }

    protected override bool IsShown(ITemplateSource view) =>
        string.Equals(view.Value(StringA), view.Value(StringB), CaseSensitive ? StringComparison.Ordinal : StringComparison.OrdinalIgnoreCase) != Invert;
}
