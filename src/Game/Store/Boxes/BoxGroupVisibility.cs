using System.Globalization;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if a number about a group compares as required.</summary>
public sealed class BoxGroupVisibility : BoxGroupElement
{
    public enum ValueSource { OddsMultiples, OddsPercent, RemainingPercent, UsedPercent, Remaining, Used }

    public enum Comparison { GreaterThan, GreaterThanEqual, Equal, LessThanEqual, LessThan, NotEqual }

    private const float Tolerance = 1e-6f;

    [Set] public ValueSource LeftValue { get; set; }
    [Set] public Comparison Operation { get; set; } = Comparison.Equal;

    /// <summary>A whole number, or a template symbol that contains one.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string RightValue { get; set; } = "";

    protected override void Show(LootBoxGroup group, LootBoxInfo box, ITemplateSource view)
    {
        var id = group.LootBoxGroupId;
        var left = LeftValue switch
        {
            ValueSource.OddsMultiples => box.MultiplesOdds(id),
            ValueSource.OddsPercent => box.FractionOdds(id) * 100,
            ValueSource.RemainingPercent => box.FractionRemaining(id) * 100,
            ValueSource.UsedPercent => box.FractionUsed(id) * 100,
            ValueSource.Remaining => box.Remaining(id),
            _ => box.Used(id),
        };
        var right = view.Value(RightValue);
        if (!long.TryParse(right, CultureInfo.InvariantCulture, out var limit)) World.Log.Warning($"{Name}: \"{right}\" is no whole number");
        var order = Util.NearlyEqual(left, limit, Tolerance) ? 0 : left.CompareTo(limit);
        Object.Active = Operation switch
        {
            Comparison.GreaterThan => order > 0,
            Comparison.GreaterThanEqual => order >= 0,
            Comparison.Equal => order == 0,
            Comparison.LessThanEqual => order <= 0,
            Comparison.LessThan => order < 0,
            _ => order != 0,
        };
    }

    protected override void Clear() => Object.Active = false;
}
