using QV.Config;

namespace QV.Profile;

/// <summary>The result of leveling up a hero or a relic. Client and server use the same calculation.</summary>
/// <param name="XpGained">Includes the bonus.</param>
/// <param name="AffinityBonus">The bonus for materials of the same affinity.</param>
public readonly record struct HeroPowerUp(long XpGained, long AffinityBonus, long Gold, int Xp, int Level)
{
    /// <param name="potions">The currency ids of the potions, one entry for each use.</param>
    public static HeroPowerUp Of(Hero hero, IEnumerable<string> potions, IEnumerable<Hero> materials, Data data)
    {
        long xp = 0, bonus = 0, gold = 0;
        var affinity = hero.ConfigHero.AffinityId;
        foreach (var potion in potions.Select(id => data.ExperiencePotions[id]))
        {
            Add(potion.XpAmount, potion.XpAffinityAmount, potion.AffinityId);
            // Keep single precision: the rounding to multiples of 5 depends on it.
            gold += 5 * (long)MathF.Ceiling(potion.XpAmount * (float)data.Settings.HeroFusionCostMultiplier / 5);
        }
        foreach (var material in materials)
        {
            Add(material.FeedXp, material.AffinityXp, material.ConfigHero.AffinityId);
            gold += material.ConfigHero.FeedCostAtLevel(material.Level);
        }
        var (left, level) = hero.CalculateNextLevelAndXp((int)Math.Min(xp, int.MaxValue - hero.Xp));
        return new(xp, bonus, gold, left, level);

        void Add(int plain, int own, AffinityID from)
        {
            xp += from == affinity ? own : plain;
            bonus += from == affinity ? own - plain : 0;
        }
    }

    public static HeroPowerUp Of(Relic relic, IReadOnlyCollection<Relic> materials)
    {
        var xp = materials.Sum(static material => (long)material.FeedXp);
        var (left, level) = relic.CalculateNextLevelAndXp((int)Math.Min(xp, int.MaxValue - relic.Xp));
        return new(xp, 0, materials.Sum(static material => (long)material.ConfigRelic.FeedCostAtLevel(material.Level)), left, level);
    }
}
