using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows while a symbol has any text.</summary>
public sealed class TemplateAssetVisibilityFlag : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Flag { get; set; } = "";
    [Set] public bool Invert { get; set; }

    protected override bool IsShown(ITemplateSource view) => view.Flag(Flag) != Invert;
}
