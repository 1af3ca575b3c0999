using QV.Config;

namespace QV.Profile;

/// <summary>What a hero gains from potions and other heroes, and the gold that it takes. Client and server agree on it.</summary>
/// <param name="XpGained">Includes the bonus.</param>
/// <param name="AffinityBonus">The part that comes from materials of the hero's own affinity.</param>
public readonly record struct HeroPowerUp(long XpGained, long AffinityBonus, long Gold, int Xp, int Level)
{
    /// <param name="potions">Currency ids of potions, each as often as it is used.</param>
    public static HeroPowerUp Of(Hero hero, IEnumerable<string> potions, IEnumerable<Hero> materials, Data data)
    {
        long xp = 0, bonus = 0, gold = 0;
        var affinity = hero.ConfigHero.AffinityId;
        foreach (var potion in potions.Select(id => data.ExperiencePotions[id]))
        {
            Add(potion.XpAmount, potion.XpAffinityAmount, potion.AffinityId);
            // Single precision decides which side of a step of 5 the price falls on.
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
}
