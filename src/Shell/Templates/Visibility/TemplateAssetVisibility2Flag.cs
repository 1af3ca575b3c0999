using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if one of two symbols, or both, are non-empty.</summary>
public sealed class TemplateAssetVisibility2Flag : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Flag1 { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Flag2 { get; set; } = "";
    [Set] public bool Invert { get; set; }

    /// <summary>Whether both symbols are required.</summary>
    [Set] public bool ConditionAnd { get; set; }

    protected override bool IsShown(ITemplateSource view)
    {
        var (one, two) = (view.Flag(Flag1), view.Flag(Flag2));
        return (ConditionAnd ? one && two : one || two) != Invert;
    }
}
