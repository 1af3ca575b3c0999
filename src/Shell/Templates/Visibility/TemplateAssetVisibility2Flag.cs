using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows while one of two symbols has a text, or both.</summary>
public sealed class TemplateAssetVisibility2Flag : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Flag1 { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Flag2 { get; set; } = "";
    [Set] public bool Invert { get; set; }

    /// <summary>Both are needed.</summary>
    [Set] public bool ConditionAnd { get; set; }

    protected override bool IsShown(ITemplateSource view)
    {
        var (one, two) = (view.Flag(Flag1), view.Flag(Flag2));
        return (ConditionAnd ? one && two : one || two) != Invert;
    }
}
