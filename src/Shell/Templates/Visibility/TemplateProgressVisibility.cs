using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if the player has reached a certain progress, or if not.</summary>
public abstract class TemplateProgressVisibility : TemplateVisibility
{
    [Set(Name = "operation")] public ComparisonOperation Comparison { get; set; } = ComparisonOperation.Equal;
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string RightValue { get; set; } = "";

    protected override bool IsShown(ITemplateSource view) => Comparison.Holds(Current(view, ProfileManager.Player), view.Number(RightValue, ifEmpty: 0));

    protected abstract int Current(ITemplateSource view, Profile.Player player);
}
