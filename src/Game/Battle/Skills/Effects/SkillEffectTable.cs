using System.Collections.Frozen;
using QV.Config;
using static QV.AbstractSkill;
using static QV.Config.SkillEffectType;
using static QV.EffectTargets;
using static QV.SkillTypeIds;
using Change = QV.EffectChange;
using Effect = QV.Config.SkillEffectType;

namespace QV;

/// <summary>All effects of skills. The battle, the content and its check read everything about an effect from here.</summary>
public static class SkillEffectTable
{
    private const EffectTargets Everybody = Enemies | Comrades | Heroes;
    private const string Statuses = "statuses";

    private static readonly Func<EffectHandlers, EffectHandler> OnlyNotifies = static _ => LegacySkillEffectHandler.NoopHandler;

    public static IReadOnlyList<SkillEffectRow> Rows { get; } =
    [
        // --- Health
        new([Damage, DamageExact], RollAndAdd, static on => on.Effects.HeroSkillDamage, Enemies, Strike, "team/cast", Change.OpponentHealth)
            { EnemyHandler = static on => on.Controller.SkillActions.EnemySkillDamageHandler },
        new([DamagePierce], RollAndAdd, static on => on.Effects.HeroSkillDamage, Enemies, Pierce, "team/cast", Change.OpponentHealth)
            { EnemyHandler = static on => on.Controller.SkillActions.EnemySkillDamageHandler },
        new([HealPlayer], AddBattle, static on => on.Effects.HealFlat, None, Heal, "team/heal", Change.TeamHealth),
        new([HealEnemy], AddBattle, static on => on.Controller.SkillActions.SkillHealEnemy, None, Heal, null, Change.EnemyHealth),
        new([DefenseFlat], AddIfActivatedThisTurn, static on => on.Effects.DefenseFlat, Comrades, null, null, Change.Shield)
            { EnemyActivation = Noop, EnemyHandler = OnlyNotifies },
        new([DefensePercent], AddBattle, OnlyNotifies, Enemies | Comrades, Shield, "team/ward", Change.Protection),
        new([Assassinate], RollAndAdd, static on => on.Effects.Assassinate, Enemies | Comrades, null, null, Change.Untested),

        // --- Older forms of damage and healing
        new([DamageSingleFlat, DamageSingleAttackPercent, DamageSingleHealthPercent, DamageSingleHPPercent],
            RollAndAdd, static on => on.Effects.HeroSkillDamage, Enemies, null, null, Change.OpponentHealth)
            { EnemyHandler = static on => on.Controller.SkillActions.EnemySkillDamageHandler },
        // These are not implemented for enemy skills.
        new([
                DamageSingleFlatPierce, DamageSingleAttackPercentPierce, DamageSingleHealthPercentPierce, DamageSingleHPPercentPierce,
                DamageSingleRCVPercent, DamageSingleRCVPercentPierce, DamageSingleGemsFlat, DamageSingleGemsFlatPierce,
                DamageMultipleFlat, DamageMultipleFlatPierce, DamageMultipleAttackPercent, DamageMultipleAttackPercentPierce,
                DamageMultipleHealthPercent, DamageMultipleHealthPercentPierce, DamageMultipleHPPercent, DamageMultipleHPPercentPierce,
                DamageMultipleRCVPercent, DamageMultipleRCVPercentPierce, DamageMultipleGemsFlat, DamageMultipleGemsFlatPierce,
            ],
            RollAndAdd, static on => on.Effects.HeroSkillDamage, Enemies, null, null, Change.OpponentHealth) { EnemyHandler = OnlyNotifies },
        new([HealPlayerPercent], AddBattle, static on => on.Effects.HealPlayerPercent, None, null, null, Change.TeamHealth),
        new([HealHeroPercent], AddBattle, static on => on.Effects.HealHeroPercent, None, null, null, Change.TeamHealth) { EnemyHandler = OnlyNotifies },
        new([HealAttackPercent], AddBattle, static on => on.Effects.HealAttackPercent, None, null, null, Change.Untested)
            { EnemyHandler = static on => on.Controller.SkillActions.SkillHealEnemy },
        new([HealGems], AddBattle, static on => on.Effects.HealGems, None, null, null, Change.Untested)
            { EnemyHandler = static on => on.Controller.SkillActions.SkillHealEnemy },
        new([HealFlat], AddBattle, static on => on.Effects.HealFlat, Comrades, null, null, Change.Untested)
            { EnemyHandler = static on => on.Controller.SkillActions.SkillHealEnemy },
        new([HealEnemyPercent, HealEnemyFlat], AddBattle, static on => on.Controller.SkillActions.SkillHealEnemy, Comrades, null, null, Change.EnemyHealth),

        // --- Bonuses that the battle reads from active skills
        new([AllTeamPercent, AllSelfPercent], Noop, OnlyNotifies, Enemies, Boost, null, Change.AttackBonus),
        new([BaseTeamPercent, BaseTeamFlat], Noop, OnlyNotifies, Enemies | Comrades, null, null, Change.AttackBonus),
        new([
                AllTeamFlat, AllSelfFlat, BaseSelfPercent, BaseSelfFlat, CriticalTeamPercent, CriticalTeamFlat, CriticalSelfPercent, CriticalSelfFlat,
                TeamUpTeamPercent, TeamUpTeamFlat, TeamUpSelfPercent, TeamUpSelfFlat,
            ],
            Noop, OnlyNotifies, Enemies, null, null, Change.AttackBonus),
        new([IgnoreDefenseFlat, IgnoreDefensePercent], AddBattle, OnlyNotifies, Enemies, null, null, Change.Untested),
        new([ConvertDamage], Noop, OnlyNotifies, Enemies | Comrades, null, null, Change.Untested),
        new([Blind], Roll, OnlyNotifies, Everybody, null, null, Change.Untested),
        new([Dodge], Roll, OnlyNotifies, Enemies | Comrades, null, null, Change.Untested),
        new([ModifyHeroesHealth], Noop, OnlyNotifies, None, Boost, null, Change.HealthModifier),
        new([ModifyHealthTotalPercent], Noop, OnlyNotifies, None, null, null, Change.HealthModifier),
        new([
                ModifyHealthFlat, ModifyTeamRecoveryPercent, MultiplyTeamRecovery, MinimumHealthPercent, ModifyAffinityMultiplier, ModifyHeroAffinity,
                ModifyEnemyAffinity, MultiStrike, ExtraTime, MuteAttack, Silence, Taunt, Flee, Status,
            ],
            Noop, OnlyNotifies, None, null, null, Change.Untested),

        // --- Stats
        new([ModifyAttack], BattleHeroSkill.ModifyAttack, OnlyNotifies, Comrades | Heroes, null, null, Change.Untested)
            { EnemyActivation = BattleEnemySkill.ModifyAttack },
        new([ModifyRecovery], BattleHeroSkill.ModifyRecovery, OnlyNotifies, None, null, null, Change.RecoveryModifier)
            { EnemyActivation = BattleEnemySkill.ModifyRecovery },
        new([ModifyHeroesRecoveryPercent], BattleHeroSkill.ModifyHeroesRecoveryPercent, OnlyNotifies, None, Boost, null, Change.RecoveryModifier)
            { EnemyActivation = BattleEnemySkill.ModifyHeroesRecoveryPercent },
        new([Effect.ModifyHeroStat], AbstractSkill.ModifyHeroStat, OnlyNotifies, None, Boost, null, Change.HeroStat),
        new([Effect.SetHeroStat], AbstractSkill.SetHeroStat, OnlyNotifies, None, null, null, Change.Untested),
        new([Effect.ModifyEnemyStat], AbstractSkill.ModifyEnemyStat, OnlyNotifies, None, Boost, "anger", Change.EnemyStat),
        new([Effect.SetEnemyStat], AbstractSkill.SetEnemyStat, OnlyNotifies, None, null, null, Change.Untested),
        new([Effect.ModifyRes], AbstractSkill.ModifyRes, OnlyNotifies, None, Shield, null, Change.Resistance),

        // --- Turns, charge and enemies
        new([TurnIncreaseSingle], AddBattle, static on => on.Effects.TurnIncreaseSingle, Enemies | Comrades, Delay, null, Change.EnemyTurns),
        new([TurnIncreaseMultiple], AddBattle, static on => on.Effects.TurnIncreaseMultiple, Enemies | Comrades, Delay, null, Change.EnemyTurns),
        new([DischargeHero], RollAndAdd, static on => on.Controller.SkillActions.SkillDischargeHero, Heroes, Drain, null, Change.Charge),
        new([KnockoutHero], RollAndAdd, static on => on.Effects.KnockoutHero, Heroes, Stun, null, Change.Knockouts),
        new([KnockoutEx], RollAndAdd, static on => on.Effects.KnockoutHeroEx, Heroes, null, null, Change.Knockouts),
        new([SpawnEnemy], RollAndAdd, static on => on.Effects.SpawnEnemy, None, null, null, Change.Untested),
        new([LoadEnemyHeroAsset], Noop, static on => on.Controller.SkillActions.SkillLoadEnemyHeroAsset, None, null, null, Change.Untested)
            { EnemyActivation = BattleEnemySkill.LoadEnemyHeroAsset },

        // --- Other skills
        new([NewSkill, SubSkill], AddAtInterruptSpeed, static on => on.Effects.SubSkill, Comrades | Heroes, null, null, Change.Untested) { IsQuiet = true },
        new([DispelEnemySkills], RollAndAdd, static on => on.Controller.SkillEvents.DispelEnemySkills, Everybody, Dispel, null, Change.Untested)
            { IsQuiet = true },
        new([DispelPlayerSkills], RollAndAdd, static on => on.Effects.DispelPlayerSkills, Everybody, null, null, Change.Untested),
        new([DispelTarget], RollAndAdd, static on => on.Effects.DispelTarget, Comrades | Heroes, null, null, Change.Untested),
        new([Effect.Event], RollAndAdd, static on => on.Effects.HeroSkillEvent, Everybody, null, null, Change.Untested)
            { EnemyHandler = static on => on.Controller.SkillEvents.EnemySkillEvent, IsQuiet = true },
        new([ActiveTurns], Noop, OnlyNotifies, None, null, null, Change.Active),
        new([Cooldown], AddIfActivatedThisTurn, static on => on.Effects.Cooldown, None, null, null, Change.Cooldown),
        new([Spend], AddBattle, static on => on.Effects.Spend, None, null, null, Change.Currency) { IsQuiet = true },
        new([SetVar, AddVar], AddIfActivatedThisTurn, static on => on.Effects.ManipulateVar, None, null, null, Change.Variable) { IsQuiet = true },
        new([SubVar, ScaleVar, ClampVar, ResetVar], AddIfActivatedThisTurn, static on => on.Effects.ManipulateVar, None, null, null, Change.Untested)
            { IsQuiet = true },
        new([WatchVar], AddIfActivatedThisTurn, static on => on.Effects.WatchVar, None, null, null, Change.Untested) { IsQuiet = true },
        new([MultiProc, ResetOnWaveClear], Noop, OnlyNotifies, None, null, null, Change.Untested),

        // --- What players see
        new([BattleIcon, EnemyIcon, HealthIcon, HeroIcon],
            AddIfActivatedThisTurn, static on => on.Effects.PlaceIcon, None, null, "team/status", Change.Untested)
            { IsQuiet = true },
        new([Announce], AddIfActivatedThisTurn, static on => on.Controller.SkillEvents.AnnounceSkill, None, null, null, Change.Untested) { IsQuiet = true },
        new([Callout], AddIfActivatedThisTurn, static on => on.Controller.SkillEvents.CalloutEffect, None, null, null, Change.Untested) { IsQuiet = true },
        new([FlyOff], RollAndAdd, static on => on.Effects.FlyOff, None, null, null, Change.Untested),
        new([UI], Noop, OnlyNotifies, None, null, null, Change.Untested),

        // --- Gems
        new([PlaceGem], AddBattle, static on => on.Board.PlaceGem, None, SkillTypeIds.Convert, null, Change.Gems),
        new([Effect.GemFamily], AddBattle, static on => on.Board.GemFamily, None, null, null, Change.Gems),
        new([ConvertGem], AddBattle, static on => on.Board.ConvertGem, None, Upgrade, null, Change.Gems),
        new([DestroyGems], AddBattle, static on => on.Board.DestroyGems, None, Destroy, null, Change.Gems),
        new([MakeMatch], AddBattle, static on => on.Board.MakeMatch, None, null, null, Change.Gems),
        new([Shuffle], AddBattle, static on => on.Board.Shuffle, None, null, null, Change.Gems),
        new([PickGems], AddBattle, static on => on.Board.PickGems, None, null, null, Change.Untested),
        new([GetGems], AddBattle, static on => on.Board.GetGems, None, null, null, Change.Untested),
        new([FilterGems], Noop, OnlyNotifies, None, null, null, Change.Untested) { IsQuiet = true },
        new([ModifyDropRate], AddIfActivatedThisTurn, static on => on.Board.ModifyDropRate, Everybody, null, null, Change.Untested),
        new([GemCleanse], AddIfActivatedThisTurn, static on => on.Board.CleanseGemStatus, None, null, null, Change.Untested),

        // --- Statuses of gems and tiles
        OnGems(GemPoison, GemStatus.Poison, StatusWork.Damages, Curse),
        OnGems(GemHeal, GemStatus.Heal, StatusWork.Heals, null),
        OnGems(GemLeech, GemStatus.Leech, StatusWork.Damages | StatusWork.Heals, null),
        OnGems(GemPetrify, GemStatus.Petrify, StatusWork.None, Curse),
        OnGems(GemBomb, GemStatus.Bomb, StatusWork.Hatches | StatusWork.Explodes, null),
        OnGems(GemCharge, GemStatus.Charge, StatusWork.Hatches, null),
        OnTiles(TilePoison, TileStatus.Poison, StatusWork.Damages),
        OnTiles(TileHeal, TileStatus.Heal, StatusWork.Heals),
        OnTiles(TileArmor, TileStatus.Armor, StatusWork.None) with { Handler = static on => on.Board.TileArmor },
        OnTiles(TileInfected, TileStatus.Infected, StatusWork.None),
        OnTiles(TilePunchout, TileStatus.Punchout, StatusWork.None),
    ];

    private static readonly FrozenDictionary<SkillEffectType, SkillEffectRow> ByType =
        Rows.SelectMany(static row => row.Types.Select(type => (type, row))).ToFrozenDictionary(static entry => entry.type, static entry => entry.row);

    /// <summary>Returns the row of the type. Null if there is none.</summary>
    public static SkillEffectRow? Find(SkillEffectType type) => ByType.GetValueOrDefault(type);

    /// <summary>Returns the types with such a target.</summary>
    internal static FrozenSet<SkillEffectType> TypesFor(EffectTargets target) =>
        ByType.Where(entry => entry.Value.Targets.HasFlag(target)).Select(static entry => entry.Key).ToFrozenSet();

    /// <summary>Returns what an activated skill does with each effect.</summary>
    internal static FrozenDictionary<SkillEffectType, SkillEffectImp> Activations(bool forEnemies) =>
        ByType.ToFrozenDictionary(static entry => entry.Key, entry => (forEnemies ? entry.Value.EnemyActivation : null) ?? entry.Value.Activation);

    /// <summary>A status that shows its effect in templates/battle/statuses.xml.</summary>
    private static SkillEffectRow OnGems(SkillEffectType type, GemStatus status, StatusWork work, string? skillType) =>
        new([type], AddIfActivatedThisTurn, static on => on.Board.GemStatusEffect, None, skillType, Statuses, Change.GemStatuses)
        { GemStatus = status, StatusWork = work };

    /// <inheritdoc cref="OnGems"/>
    private static SkillEffectRow OnTiles(SkillEffectType type, TileStatus status, StatusWork work) =>
        new([type], AddIfActivatedThisTurn, static on => on.Board.TileStatusEffect, None, null, Statuses, Change.TileStatuses)
        { TileStatus = status, StatusWork = work };
}
