using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if the player has reached a certain progress, or if not.</summary>
public abstract class TemplateProgressVisibility : TemplateVisibility
{
    public enum Operation { GreaterThan, GreaterThanEqual, Equal, LessThanEqual, LessThan }

    [Set(Name = "operation")] public Operation Comparison { get; set; } = Operation.Equal;
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string RightValue { get; set; } = "";

    protected override bool IsShown(ITemplateSource view)
    {
        var (current, right) = (Current(view, ProfileManager.Player!), view.Number(RightValue, ifEmpty: 0));
        return Comparison switch
        {
            Operation.GreaterThan => current > right,
            Operation.GreaterThanEqual => current >= right,
            Operation.Equal => current == right,
            Operation.LessThanEqual => current <= right,
            _ => current < right,
        };
    }

    protected abstract int Current(ITemplateSource view, Profile.Player player);
}
