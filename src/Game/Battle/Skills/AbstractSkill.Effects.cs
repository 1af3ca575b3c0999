using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV;

/// <summary>The handling of effects on activation, for skills of both sides.</summary>
public abstract partial class AbstractSkill
{
    /// <summary>Both kinds of skills add their own handlers. Effects that the battle reads from active skills have no handler.</summary>
    private protected static SkillEffectMap CommonEffects() => new SkillEffectMap()
        .Bind(AddAtInterruptSpeed, NewSkill, SubSkill)
        .Bind(AddIfActivatedThisTurn,
            AddVar, ClampVar, ResetVar, ScaleVar, SkillEffectType.SetVar, SubVar, WatchVar, SkillEffectType.Cooldown, BattleIcon, EnemyIcon,
            HealthIcon, HeroIcon, Announce, Callout,
            GemBomb, GemCharge, GemHeal, GemLeech, GemPetrify, GemPoison, TileArmor, TileHeal, TileInfected, TilePoison, TilePunchout,
            GemCleanse, ModifyDropRate)
        .Bind(AddBattle,
            HealEnemy, HealPlayer, HealFlat, HealEnemyPercent, HealEnemyFlat, TurnIncreaseSingle, TurnIncreaseMultiple, IgnoreDefenseFlat, IgnoreDefensePercent,
            DefensePercent, HealPlayerPercent, HealHeroPercent, HealAttackPercent, HealGems, PickGems, GetGems, DestroyGems, ConvertGem,
            PlaceGem, SkillEffectType.GemFamily,
            MakeMatch, Shuffle, Spend)
        .Bind(RollAndAdd,
            Damage, DamageExact, DamagePierce, DischargeHero, SpawnEnemy, Assassinate, DispelTarget, DispelEnemySkills, DispelPlayerSkills,
            FlyOff, KnockoutHero, KnockoutEx,
            SkillEffectType.Event,
            // Older forms of damage, still in use.
            DamageSingleFlat, DamageSingleFlatPierce, DamageSingleAttackPercent, DamageSingleAttackPercentPierce, DamageSingleHealthPercent,
            DamageSingleHealthPercentPierce,
            DamageMultipleFlat, DamageMultipleFlatPierce, DamageMultipleAttackPercent, DamageMultipleAttackPercentPierce, DamageMultipleHealthPercent,
            DamageMultipleHealthPercentPierce, DamageMultipleGemsFlat, DamageMultipleGemsFlatPierce, DamageSingleGemsFlat,
            DamageSingleGemsFlatPierce, DamageSingleHPPercent,
            DamageSingleRCVPercent, DamageSingleHPPercentPierce, DamageSingleRCVPercentPierce, DamageMultipleHPPercent, DamageMultipleRCVPercent,
            DamageMultipleHPPercentPierce, DamageMultipleRCVPercentPierce)
        .Bind(static (skill, effect) => skill.Roll(effect), Blind, Dodge)
        .Bind(ModifyRes, SkillEffectType.ModifyRes)
        .Bind(ModifyHeroStat, SkillEffectType.ModifyHeroStat)
        .Bind(SetHeroStat, SkillEffectType.SetHeroStat)
        .Bind(ModifyEnemyStat, SkillEffectType.ModifyEnemyStat)
        .Bind(SetEnemyStat, SkillEffectType.SetEnemyStat)
        .Bind(Noop,
            MuteAttack, MinimumHealthPercent, AllSelfPercent, AllSelfFlat, AllTeamPercent, AllTeamFlat, BaseSelfPercent, BaseSelfFlat,
            BaseTeamPercent, BaseTeamFlat,
            CriticalSelfPercent, CriticalSelfFlat, CriticalTeamPercent, CriticalTeamFlat, TeamUpSelfPercent, TeamUpSelfFlat, TeamUpTeamPercent,
            TeamUpTeamFlat, MultiStrike,
            ModifyAffinityMultiplier, ExtraTime, ModifyTeamRecoveryPercent, ConvertDamage, FilterGems, SkillEffectType.MultiProc,
            SkillEffectType.ActiveTurns, Status, UI,
            MultiplyTeamRecovery, ModifyHeroAffinity, ModifyEnemyAffinity, Flee, Taunt, Silence, ResetOnWaveClear, ModifyHealthFlat,
            ModifyHealthTotalPercent, ModifyHeroesHealth);

    private protected static void AddBattle(AbstractSkill skill, SkillEffect effect) => skill.AddBattleActivation(new(effect, skill));

    /// <summary>Adds the effect only in the turn of the activation. Other effects repeat at the start of each turn.</summary>
    private protected static void AddIfActivatedThisTurn(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) AddBattle(skill, effect);
    }

    private protected static void RollAndAdd(AbstractSkill skill, SkillEffect effect)
    {
        skill.Roll(effect);
        AddBattle(skill, effect);
    }

    private protected static void Noop(AbstractSkill skill, SkillEffect effect) { }

    private static void AddAtInterruptSpeed(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivationResponse) AddBattle(skill, effect);
    }

    private static void ModifyRes(AbstractSkill skill, SkillEffect effect)
    {
        if (!skill.ActivatedThisTurn) return;
        if (skill is { HasHeroTarget: true, HeroTarget: { } hero })
            hero.AddModifier(skill, HeroStat.RES, effect.ExValue, effect.ExAmount, effect.ExMultiply, null);
        else skill.EnemyTarget?.AddModifier(skill, EnemyStat.RES, effect.ExValue, effect.ExAmount, effect.ExMultiply);
    }

    private static void ModifyHeroStat(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) skill.HeroToChange?.AddModifier(skill, effect.HeroStat, effect.ExValue, effect.ExAmount, effect.ExMultiply, null);
    }

    private static void SetHeroStat(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) skill.HeroToChange?.SetHeroStat(skill, effect.HeroStat, effect.ExValue, null);
    }

    private static void ModifyEnemyStat(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) skill.EnemyToChange?.AddModifier(skill, effect.EnemyStat, effect.ExValue, effect.ExAmount, effect.ExMultiply);
    }

    private static void SetEnemyStat(AbstractSkill skill, SkillEffect effect)
    {
        if (skill.ActivatedThisTurn) skill.EnemyToChange?.SetEnemyStat(skill, effect.EnemyStat, effect.ExValue, null);
    }

    /// <summary>Returns the hero that the skill is bound to, or its owner. Null if neither is a hero.</summary>
    internal BattleTeamHero? HeroToChange => HasHeroTarget && HeroTarget is not null ? HeroTarget : OwnerTarget as BattleTeamHero;

    private BattleEnemy? EnemyToChange => HasEnemyTarget && EnemyTarget is not null ? EnemyTarget : OwnerTarget as BattleEnemy;
}
