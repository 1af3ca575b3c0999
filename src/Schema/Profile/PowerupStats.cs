using QV.Config;

namespace QV.Profile;

/// <summary>The result of powering up a hero or a relic. Client and server use the same calculation.</summary>
/// <param name="Attack">At the new level, like the other two values. Relics have none.</param>
/// <param name="Xp">Within the new level.</param>
/// <param name="XpGained">Includes the bonus.</param>
/// <param name="AffinityBonus">For materials of the same affinity.</param>
public readonly record struct PowerupStats(long Attack, long Health, long Recovery, long GoldAmount, int Xp, int Level, long XpGained, long AffinityBonus)
{
    /// <param name="potions">The currency ids of the potions, one entry for each use.</param>
    public static PowerupStats ForHero(Hero hero, IEnumerable<string> potions, IEnumerable<Hero> materials, Data data)
    {
        long xpGained = 0, affinityBonus = 0, gold = 0;
        var (config, awakening) = (hero.ConfigHero, hero.AwakeningLevel);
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
        var (xp, level) = hero.CalculateNextLevelAndXp((int)Math.Min(xpGained, int.MaxValue - hero.Xp));
        return new(config.AttackAtLevel(level, awakening), config.HealthAtLevel(level, awakening), config.RecoveryAtLevel(level, awakening), gold, xp, level,
            xpGained, affinityBonus);

        void Add(int plain, int sameAffinity, AffinityID affinity)
        {
            xpGained += affinity == config.AffinityId ? sameAffinity : plain;
            affinityBonus += affinity == config.AffinityId ? sameAffinity - plain : 0;
        }
    }

    public static PowerupStats ForRelic(Relic relic, IReadOnlyCollection<Relic> materials)
    {
        var xpGained = materials.Sum(static material => (long)material.FeedXp);
        var (xp, level) = relic.CalculateNextLevelAndXp((int)Math.Min(xpGained, int.MaxValue - relic.Xp));
        return new(0, 0, 0, materials.Sum(static material => (long)material.ConfigRelic.FeedCostAtLevel(material.Level)), xp, level, xpGained, 0);
    }
}
