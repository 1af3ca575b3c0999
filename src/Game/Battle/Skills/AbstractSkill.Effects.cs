using QV.Config;

namespace QV;

/// <summary>What activated skills of both sides do with their effects. <see cref="SkillEffectTable"/> chooses one of these for each.</summary>
public abstract partial class AbstractSkill
{
    internal static void AddBattle(AbstractSkill skill, SkillEffect effect) => skill.AddBattleActivation(new(effect, skill));

    /// <summary>Adds the effect only in the turn of the activation. Other effects repeat at the start of each turn.</summary>
    internal static void AddIfActivatedThisTurn(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) AddBattle(skill, effect);
    }

    internal static void RollAndAdd(AbstractSkill skill, SkillEffect effect)
    {
        skill.Roll(effect);
        AddBattle(skill, effect);
    }

    /// <summary>For effects that the battle reads from active skills.</summary>
    internal static void Noop(AbstractSkill skill, SkillEffect effect) { }

    internal static void Roll(AbstractSkill skill, SkillEffect effect) => skill.Roll(effect);

    internal static void AddAtInterruptSpeed(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivationResponse) AddBattle(skill, effect);
    }

    internal static void ModifyRes(AbstractSkill skill, SkillEffect effect)
    {
        if (!skill.ActivatedThisTurn) return;
        if (skill is { HasHeroTarget: true, HeroTarget: { } hero })
            hero.AddModifier(skill, HeroStat.RES, effect.ExValue, effect.ExAmount, effect.ExMultiply, null);
        else skill.EnemyTarget?.AddModifier(skill, EnemyStat.RES, effect.ExValue, effect.ExAmount, effect.ExMultiply);
    }

    internal static void ModifyHeroStat(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) skill.HeroToChange?.AddModifier(skill, effect.HeroStat, effect.ExValue, effect.ExAmount, effect.ExMultiply, null);
    }

    internal static void SetHeroStat(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) skill.HeroToChange?.SetHeroStat(skill, effect.HeroStat, effect.ExValue, null);
    }

    internal static void ModifyEnemyStat(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) skill.EnemyToChange?.AddModifier(skill, effect.EnemyStat, effect.ExValue, effect.ExAmount, effect.ExMultiply);
    }

    internal static void SetEnemyStat(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) skill.EnemyToChange?.SetEnemyStat(skill, effect.EnemyStat, effect.ExValue, null);
    }

    /// <summary>Returns the hero that the skill is bound to, or its owner. Null if neither is a hero.</summary>
    internal BattleTeamHero? HeroToChange => HasHeroTarget && HeroTarget is not null ? HeroTarget : OwnerTarget as BattleTeamHero;

    private BattleEnemy? EnemyToChange => HasEnemyTarget && EnemyTarget is not null ? EnemyTarget : OwnerTarget as BattleEnemy;
}
