using QV.Config;

namespace QV.Content;

/// <summary>The curves for the experience, awakening and power of heroes.</summary>
public sealed class Growth : Chapter
{
    public const string Short = "short", Middle = "middle", Long = "long", Awakening = "awakening", Fighter = "fighter", Helper = "helper";

    /// <summary>The bonus of each awakening, and its price in gold.</summary>
    private static readonly (double Bonus, int Gold)[] Steps = [(0.1, 500), (0.25, 2_000), (0.4, 6_000), (0.65, 15_000), (1, 40_000)];

    public static int Awakenings => Steps.Length;

    public override void Write()
    {
        AddExperienceCurve(Short, levels: 50);
        AddExperienceCurve(Middle, levels: 60);
        AddExperienceCurve(Long, levels: 70);

        // The last awakening doubles the stats.
        Data.AwakeningCurves[Awakening] = [.. Steps.Select((step, index) => new AwakeningCurve(Awakening, $"+{index + 1}", Currencies.Gold, step.Gold, step.Bonus))];

        // How much attack, recovery and health make one point of power. The weights keep healers as valuable as attackers.
        Data.HeroPvpTypes[Fighter] = new(Fighter, attackCost: 1, recoveryCost: 0.5, healthCost: 5, uiScale: 1);
        Data.HeroPvpTypes[Helper] = new(Helper, attackCost: 1, recoveryCost: 0.25, healthCost: 5, uiScale: 1);

        (Data.Settings.HeroFusionCostMultiplier, Data.Settings.RelicFusionCostMultiplier) = (0.5, 0.5);
        Data.HeroMaxUpgrades = [.. Enumerable.Range(0, 20).Select(step => new HeroMaxUpgrade(5, Currencies.Gems, 20 + 5 * step))];
    }

    /// <summary>Adds an experience curve. The first levels are cheap: one spare hero is enough for several.</summary>
    private void AddExperienceCurve(string id, int levels) =>
        Data.HeroLevelCurves[id] = [.. Enumerable.Range(0, levels).Select(level => new HeroLevelCurve(id, 10 * (int)Math.Round(Math.Pow(level, 1.5)), $"{level + 1}"))];
}
