using QV.Config;

namespace QV.Server;

/// <summary>
/// Limits the damage that a client can report for a battle against a raid boss. The strongest teams, with lucky boards and the best gambit, come close to
/// the limit only after a hundred simulated turns. No boss stands so long against them.
/// </summary>
public static class RaidStrikes
{
    /// <summary>Some gear strikes for a share of the team's health.</summary>
    private const double HealthShare = 0.2;

    /// <summary>
    /// The share of the strongest affinity in a mixed team. With a larger one, more heroes strike with each match, and their skills fill the board with
    /// its gems.
    /// </summary>
    private const double MixedShare = 0.4;

    /// <summary>The bonus that counts for gear that raises no attack, but for example makes power gems.</summary>
    private const double LeastBonus = 1.2;

    /// <summary>
    /// The most damage of each turn on average, as a multiple of the team's strength. Harder blows need charged heroes, and so follow weaker ones.
    /// </summary>
    private const double HardestTurn = 40;

    /// <summary>Returns the team's attack, with part of its health and the bonuses of its gear. Heroes of one affinity are stronger together.</summary>
    public static double StrengthOf(Data data, List<Profile.Hero> heroes, List<Profile.Relic> relics, List<Scroll> scrolls) =>
        FocusOf(heroes) * heroes.Sum(StrengthOf)
        * relics.Aggregate(1.0, (bonus, relic) => bonus * BonusOf(data, relic.ConfigRelic.Skills, relic.SkillPower))
        * scrolls.Aggregate(1.0, (bonus, scroll) => bonus * BonusOf(data, scroll.Skills, scroll.SkillPower));

    /// <summary>Returns the most damage that the team can have done in the whole battle.</summary>
    /// <param name="reports">The number of reports, of which each turn sends at least one.</param>
    /// <param name="seconds">Since the start of the battle. A turn takes longer than one. Negative if the clock was set back meanwhile.</param>
    public static double LimitOf(double strength, int reports, long seconds) =>
        strength * HardestTurn * (seconds < 0 ? reports : Math.Min(reports, seconds + 1));

    private static double StrengthOf(Profile.Hero hero) => hero.Attack + HealthShare * hero.Health;

    /// <summary>Returns how much more a team does than a mixed one, which has two heroes of an affinity.</summary>
    private static double FocusOf(List<Profile.Hero> heroes)
    {
        var affinities = heroes.GroupBy(static hero => hero.ConfigHero.AffinityId).Select(static group => group.Sum(StrengthOf)).ToList();
        return affinities.Count == 0 ? 1 : Math.Max(1, Math.Pow(affinities.Max() / (MixedShare * affinities.Sum()), 2));
    }

    private static double BonusOf(Data data, Skill[] skills, double power)
    {
        using var context = data.SharedExpressionContext.Push(ExprOp.POW, power);
        return skills.SelectMany(static skill => skill.SkillEffects ?? []).Where(static effect => effect.Type == SkillEffectType.AllTeamPercent)
            .Aggregate(LeastBonus, static (bonus, effect) => Math.Max(bonus, effect.ExValue.Evaluated));
    }
}
