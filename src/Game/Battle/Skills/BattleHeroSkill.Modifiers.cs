using QV.Config;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>The kind of attack that a bonus applies to.</summary>
public enum BuffAttackType
{
    Base = 0,
    Critical = 1,
    TeamUp = 2,
}

/// <summary>The modifiers of attack and defence of an active skill.</summary>
public sealed partial class BattleHeroSkill
{
    /// <summary>Returns the factor for the attack; 1 for none.</summary>
    public float GetAttackPercent(BattleTeamHero hero, BattleEnemy? enemy, BuffAttackType type)
    {
        if (!Applies(hero, enemy)) return 1;
        using var context = Formulas.Push(this);
        var factor = 1f;
        foreach (var effect in BattleSkillEffects)
            if (CountsForPercent(effect.Type, type, hero == Owner)) factor *= (float)effect.ExValue;
        return factor;
    }

    /// <summary>Returns the amount to add to the attack.</summary>
    public int GetAttackFlat(BattleTeamHero hero, BattleEnemy? enemy, BuffAttackType type)
    {
        if (!Applies(hero, enemy)) return 0;
        using var context = Formulas.Push(this);
        var sum = 0;
        foreach (var effect in BattleSkillEffects)
            if (CountsForFlat(effect.Type, type, hero == Owner)) sum += (int)effect.ExValue;
        return sum;
    }

    /// <summary>Returns the factor for the enemy's defence; 1 for none. Only the first effect counts.</summary>
    public float GetIgnorePercent(BattleTeamHero hero, BattleEnemy? enemy) =>
        Applies(hero, enemy) && First(SkillEffectType.IgnoreDefensePercent) is { } effect ? 1 - (float)Evaluate(effect) : 1;

    /// <summary>Returns the amount to subtract from the enemy's defence. Only the first effect counts.</summary>
    public int GetIgnoreFlat(BattleTeamHero hero, BattleEnemy? enemy) =>
        Applies(hero, enemy) && First(SkillEffectType.IgnoreDefenseFlat) is { } effect ? (int)Math.Round(Evaluate(effect)) : 0;

    /// <summary>Returns the factor for the effect of the two affinities on the attack; 1 for none.</summary>
    public float GetAffinityMultiplier(BattleTeamHero hero, BattleEnemy? enemy)
    {
        if (enemy is null || !Applies(hero, enemy)) return 1;
        var factor = 1f;
        foreach (var effect in BattleSkillEffects)
            if (effect.Type == SkillEffectType.ModifyAffinityMultiplier
                && GetSkillSourceAffinity(effect) == hero.AffinityId && GetSkillAffinity(effect) == enemy.Enemy.AffinityId)
                factor *= (float)Evaluate(effect);
        return factor;
    }

    /// <summary>Makes the hero attack all enemies this turn, if the skill has such an effect.</summary>
    public void ApplyMultiStrike(BattleTeamHero hero)
    {
        if (AppliesTo(hero) && First(SkillEffectType.MultiStrike) is not null) hero.TurnAttackAllEnemies = true;
    }

    /// <summary>Reduces the damage of an attack on the team. The caller has added the skill to the context of formulas.</summary>
    public void MitigateDamage(ref double damage, BattleEnemy enemy)
    {
        if (!AppliesTo(enemy)) return;
        foreach (var effect in BattleSkillEffects)
        {
            if (effect.Type != SkillEffectType.DefensePercent) continue;
            var before = damage;
            damage = Math.Round((1 - effect.ExValue) * damage);
            World.Current.Log.Info($"{Skill.GetFormattedDisplay(-1)} mitigated {before - damage} of {before} damage.");
        }
    }

    private bool Applies(BattleTeamHero hero, BattleEnemy? enemy) => AppliesTo(hero) && AppliesTo(enemy);

    private bool AppliesTo(BattleTeamHero hero) => (!HasHeroTarget || HeroTarget == hero) && CanApplyToHero(hero, targetSelf: hero == Owner);

    /// <param name="enemy">Null if no target is chosen yet, as in the scoring of team-ups. Then any enemy qualifies.</param>
    private bool AppliesTo(BattleEnemy? enemy) => enemy is null ? !HasEnemyTarget : (!HasEnemyTarget || EnemyTarget == enemy) && CanApplyToEnemy(enemy);

    private SkillEffect? First(SkillEffectType type)
    {
        foreach (var effect in BattleSkillEffects)
            if (effect.Type == type) return effect;
        return null;
    }

    private double Evaluate(SkillEffect effect)
    {
        using (Formulas.Push(this)) return effect.ExValue;
    }

    private static bool CountsForPercent(SkillEffectType effect, BuffAttackType type, bool isSelf) => effect switch
    {
        SkillEffectType.BaseSelfPercent => type == BuffAttackType.Base && isSelf,
        SkillEffectType.BaseTeamPercent => type == BuffAttackType.Base,
        SkillEffectType.CriticalSelfPercent => type == BuffAttackType.Critical && isSelf,
        SkillEffectType.CriticalTeamPercent => type == BuffAttackType.Critical,
        SkillEffectType.TeamUpSelfPercent => type == BuffAttackType.TeamUp && isSelf,
        SkillEffectType.TeamUpTeamPercent => type == BuffAttackType.TeamUp,
        SkillEffectType.AllSelfPercent => isSelf,
        SkillEffectType.AllTeamPercent => true,
        _ => false,
    };

    private static bool CountsForFlat(SkillEffectType effect, BuffAttackType type, bool isSelf) => effect switch
    {
        SkillEffectType.BaseSelfFlat => type == BuffAttackType.Base && isSelf,
        SkillEffectType.BaseTeamFlat => type == BuffAttackType.Base,
        SkillEffectType.CriticalSelfFlat => type == BuffAttackType.Critical && isSelf,
        SkillEffectType.CriticalTeamFlat => type == BuffAttackType.Critical,
        SkillEffectType.TeamUpSelfFlat => type == BuffAttackType.TeamUp && isSelf,
        SkillEffectType.TeamUpTeamFlat => type == BuffAttackType.TeamUp,
        SkillEffectType.AllSelfFlat => isSelf,
        SkillEffectType.AllTeamFlat => true,
        _ => false,
    };

    // --- Effects on stats, on activation

    internal static void ModifyAttack(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) AddModifier(skill.HeroToChange!, skill, HeroStat.ATK, effect);
    }

    internal static void ModifyRecovery(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) AddModifier(skill.HeroToChange!, skill, HeroStat.RCV, effect);
    }

    internal static void ModifyHeroesRecoveryPercent(AbstractSkill skill, SkillEffect effect)
    {
        if (!skill.ActivatedThisTurn) return;
        var heroSkill = (BattleHeroSkill)skill;
        foreach (var hero in heroSkill.Battle.TeamHeroes)
            if (heroSkill.CanApplyToHero(hero, targetSelf: hero == heroSkill.Owner)) AddModifier(hero, skill, HeroStat.RCV, effect);
    }

    private static void AddModifier(BattleTeamHero hero, AbstractSkill skill, HeroStat stat, SkillEffect effect) =>
        hero.AddModifier(skill, stat, (float)effect.ExValue, (float)effect.ExAmount, (float)effect.ExMultiply, null);
}
