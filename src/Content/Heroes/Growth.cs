using QV.Config;

namespace QV.Content;

/// <summary>How heroes learn, awaken and are weighed against each other.</summary>
public sealed class Growth : Chapter
{
    public const string Short = "short", Middle = "middle", Long = "long", Awakening = "awakening", Fighter = "fighter", Helper = "helper";

    /// <summary>With the gold that each costs.</summary>
    private static readonly (double Bonus, int Gold)[] Steps = [(0.1, 500), (0.25, 2_000), (0.4, 6_000), (0.65, 15_000), (1, 40_000)];

    public static int Awakenings => Steps.Length;

    public override void Write()
    {
        Learn(Short, levels: 50);
        Learn(Middle, levels: 60);
        Learn(Long, levels: 70);

        // The last awakening doubles a hero.
        Data.AwakeningCurves[Awakening] = [.. Steps.Select((step, index) => new AwakeningCurve(Awakening, $"+{index + 1}", Currencies.Gold, step.Gold, step.Bonus))];

        // How much attack, recovery and health make a point of power. Who mends is not weaker than who strikes.
        Data.HeroPvpTypes[Fighter] = new(Fighter, attackCost: 1, recoveryCost: 0.5, healthCost: 5, uiScale: 1);
        Data.HeroPvpTypes[Helper] = new(Helper, attackCost: 1, recoveryCost: 0.25, healthCost: 5, uiScale: 1);

        Data.Settings.HeroFusionCostMultiplier = 0.5;
        Data.HeroMaxUpgrades = [.. Enumerable.Range(0, 20).Select(step => new HeroMaxUpgrade(5, Currencies.Gems, 20 + 5 * step))];
    }

    /// <summary>The first levels fly by: one spare hero is worth several of them.</summary>
    private void Learn(string id, int levels) =>
        Data.HeroLevelCurves[id] = [.. Enumerable.Range(0, levels).Select(level => new HeroLevelCurve(id, 10 * (int)Math.Round(Math.Pow(level, 1.5)), $"{level + 1}"))];
}
