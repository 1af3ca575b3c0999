using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if a symbol is non-empty.</summary>
public sealed class TemplateAssetVisibilityFlag : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Flag { get; set; } = "";
    [Set] public bool Invert { get; set; }

    protected override bool IsShown(ITemplateSource view) => view.Flag(Flag) != Invert;
}
