using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows its object if two numbers compare as required. If one is missing, such as the nights left of a pass that the player doesn't own, the comparison fails.
/// </summary>
public sealed class TemplateAssetVisibilityNumber : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string LeftValue { get; set; } = "";
    [Set(Name = "operation")] public ComparisonOperation Comparison { get; set; } = ComparisonOperation.Equal;
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string RightValue { get; set; } = "";
    [Set] public bool Invert { get; set; }

    protected override bool IsShown(ITemplateSource view) => Invert != (int.TryParse(view.Value(LeftValue), CultureInfo.InvariantCulture, out var left)
        && int.TryParse(view.Value(RightValue), CultureInfo.InvariantCulture, out var right) && Comparison.Holds(left, right));
}
