/*
 * Decides which enemies and heroes an enemy skill can affect, and what follows for damage and
 * stats. The target checks combine the filters of the skill with the question whether any of its
 * effects acts on that side. Both defence methods first ask Defends, which joins these checks, and
 * then sum or multiply the matching effects. The static methods at the end carry out single
 * effects on activation; the stat changes go to the bound target, or to a fallback where there is
 * one.
 */
using System.Collections.Frozen;
using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV;

public sealed partial class BattleEnemySkill
{
    /// <summary>
    /// Built once for the class, so the checks below need only a set lookup for each effect.
    /// </summary>
    private static readonly FrozenSet<SkillEffectType> ActsOnComrades = SkillEffectTable.TypesFor(EffectTargets.Comrades);
    private static readonly FrozenSet<SkillEffectType> ActsOnFoes = SkillEffectTable.TypesFor(EffectTargets.Heroes);

    public override bool CanApplyToEnemy(BattleEnemy? enemy) => CanApplyToComrade(enemy);

    public override bool CanApplyToHero(BattleTeamHero? hero) => CanApplyToFoe(hero);

    /// <summary>Whether the skill can affect the enemy, which may be its owner. The mission proxy accepts all effects.</summary>
    public bool CanApplyToComrade(BattleEnemy? comrade) =>
        comrade is not null
        && (comrade == Battle?.MissionProxyEnemy
            || (CanTargetComrade(comrade) && Skill.SkillEffects!.Exists(effect => ActsOnComrades.Contains(effect.Type))));

    /// <summary>Whether the enemy passes the skill's filters.</summary>
    public bool CanTargetComrade(BattleEnemy? comrade) => comrade is not null && PassesFilters(comrade);

    /// <summary>Whether the skill can affect the hero.</summary>
    public bool CanApplyToFoe(BattleTeamHero? foe)
    {
        if (foe is null or { IsProxy: true }) return false;
        // An empty set accepts every hero. If types are listed, a hero without a ConfigHero is
        // refused, as there is nothing to compare.
        var (affinities, types) = (Skill.ApplyHeroAffinitySet, Skill.ApplyHeroTypeSet);
        return (affinities.Count == 0 || affinities.Contains(foe.AffinityId))
            && (types.Count == 0 || (foe.ConfigHero is { } kind && types.Overlaps(kind.HeroTypeIdsSet)))
            && Skill.SkillEffects!.Exists(effect => ActsOnFoes.Contains(effect.Type));
    }

    // --- Defence of enemies

    /// <summary>Returns the amount to subtract from the hero's damage.</summary>
    public double GetDefenseFlat(BattleTeamHero hero, BattleEnemy? comrade)
    {
        // 0 is neutral, because the result is subtracted.
        if (!Defends(hero, comrade)) return 0;
        // ExValue may be a formula, so the skill has to be in the context while it is read.
        using var context = Formulas.Push(this);
        var sum = 0d;
        // Flat values add up: effects of 10 and 5 take 15 off the damage.
        foreach (var effect in Skill.SkillEffects!)
            if (effect.Type == DefenseFlat) sum += effect.ExValue;
        return sum;
    }

    /// <summary>Returns the factor for the hero's damage; 1 for none.</summary>
    public float GetDefensePercent(BattleTeamHero hero, BattleEnemy? comrade)
    {
        if (!Defends(hero, comrade)) return 1;
        using var context = Formulas.Push(this);
        var factor = 1f;
        // Factors multiply and don't add: 0.5 and 0.8 leave 0.4 of the damage.
        foreach (var effect in Skill.SkillEffects!)
            if (effect.Type == DefensePercent) factor *= (float)effect.ExValue;
        return factor;
    }

    /// <summary>
    /// A bound skill defends only its own target, an unbound one any comrade it can apply to. The
    /// flag has to be tested, since the constructor sets EnemyTarget even for unbound skills.
    /// </summary>
    private bool Defends(BattleTeamHero hero, BattleEnemy? comrade) =>
        (!HasEnemyTarget || EnemyTarget == comrade) && CanApplyToFoe(hero) && CanApplyToComrade(comrade);

    // --- Effects on stats and looks, on activation

    internal static void LoadEnemyHeroAsset(AbstractSkill skill, SkillEffect effect)
    {
        // TurnEnd sends the matching UnloadSkeleton event once the effect is no longer active.
        skill.AddProxyEvent(ConfigConstants.LoadSkeleton);
        RollAndAdd(skill, effect);
    }

    internal static void ModifyAttack(AbstractSkill skill, SkillEffect effect)
    {
        // TurnEnd clears ActivatedThisTurn, so running the effect in later turns of the same
        // activation doesn't add the modifier again.
        if (!skill.ActivatedThisTurn) return;
        // A bound hero comes first. Otherwise EnemyTarget is changed, which for an enemy skill is
        // its owner until another target is set.
        if (skill is { HasHeroTarget: true, HeroTarget: { } hero })
            hero.AddModifier(skill, HeroStat.ATK, (float)effect.ExValue, (float)effect.ExAmount, (float)effect.ExMultiply, null);
        else skill.EnemyTarget?.AddModifier(skill, EnemyStat.ATK, (float)effect.ExValue, (float)effect.ExAmount, (float)effect.ExMultiply);
    }

    internal static void ModifyRecovery(AbstractSkill skill, SkillEffect effect)
    {
        // Without a bound hero nothing happens, as there is no fallback to an enemy here.
        if (skill is { ActivatedThisTurn: true, HasHeroTarget: true, HeroTarget: { } hero })
            hero.AddModifier(skill, HeroStat.RCV, (float)effect.ExValue, (float)effect.ExAmount, (float)effect.ExMultiply, null);
    }

    internal static void ModifyHeroesRecoveryPercent(AbstractSkill skill, SkillEffect effect)
    {
        if (!skill.ActivatedThisTurn) return;
        // A bound hero is taken alone and without a filter check; otherwise every hero of the team
        // that the skill can apply to is changed.
        var heroes = skill is { HasHeroTarget: true, HeroTarget: { } target } ? [target] : skill.Battle.TeamHeroes.FindAll(skill.CanApplyToHero);
        foreach (var hero in heroes) hero.AddModifier(skill, HeroStat.RCV, effect.ExValue, effect.ExAmount, effect.ExMultiply, null);
    }
}
