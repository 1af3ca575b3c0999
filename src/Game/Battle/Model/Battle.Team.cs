using QV.Config;

namespace QV;

public sealed partial class Battle
{
    public bool IsLeader(ISkillTarget? heroOrEnemy) => heroOrEnemy is BattleTeamHero && TeamHeroes is [var leader, ..] && leader == heroOrEnemy;

    /// <summary>Whether it is the helper or the mission proxy, which has the helper's rights.</summary>
    public bool IsHelper(ISkillTarget? heroOrEnemy) => heroOrEnemy is BattleTeamHero hero && (hero == Helper || hero.IsProxy);

    /// <summary>Whether a tap would fire its active skill now.</summary>
    public bool CanActivate(ISkillTarget? heroOrEnemy) =>
        heroOrEnemy is BattleTeamHero { ActiveSkill: { } skill } && skill.CanTrigger(this, new(SkillTriggerType.HeroTap, Formulas));

    /// <summary>Returns the targets of an effect on heroes, in random order.</summary>
    /// <param name="count">0 for the skill's own hero, a negative number for all.</param>
    public List<BattleTeamHero> GetHeroCandidatesForSkill(SkillEffect effect, AbstractSkill skill, int count, bool allowKO)
    {
        if (count == 0)
            return skill is { HasHeroTarget: true, HeroTarget: { } target } && IsEligible(target) ? [target]
                : skill is BattleHeroSkill { Owner: { } owner } && IsEligible(owner) ? [owner]
                : [];
        var heroes = TeamHeroes.FindAll(hero => IsEligible(hero) && skill switch
        {
            BattleHeroSkill heroSkill => heroSkill.CanApplyToHero(hero, targetSelf: true),
            BattleEnemySkill enemySkill => enemySkill.CanApplyToFoe(hero),
            _ => false,
        });
        heroes.Shuffle(Random);
        if (count > 0 && count < heroes.Count) heroes.RemoveRange(count, heroes.Count - count);
        return heroes;

        bool IsEligible(BattleTeamHero hero) => !hero.IsProxy && (!hero.IsKOd || allowKO || effect.IgnoreKO);
    }

    public List<BattleTeamHero> GetTeamHeroesWithAffinity(AffinityID affinity, bool ignoreKOd) =>
        TeamHeroes.FindAll(hero => hero.AffinityId == affinity && !(ignoreKOd && hero.IsKOd));

    /// <summary>Gambits come last. They are only omitted if all members are requested, including the proxy.</summary>
    public IEnumerable<BattleTeamHero> GetTeamHeroes(bool ignoreKOd, bool includeProxy)
    {
        foreach (var hero in TeamHeroes)
            if (!(ignoreKOd && hero.IsKOd)) yield return hero;
        if (includeProxy) yield return MissionProxyHero;
        if (!ignoreKOd && includeProxy) yield break;
        foreach (var gambit in TeamGambits) yield return gambit;
    }
}
