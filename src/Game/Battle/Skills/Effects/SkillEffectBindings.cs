using QV.Config;
using static QV.Config.SkillEffectType;
using Effect = QV.Config.SkillEffectType;
using Table = QV.LegacySkillEffectHandler;

namespace QV;

/// <summary>Registers the handlers of effects for both sides of a battle.</summary>
internal static class SkillEffectBindings
{
    /// <summary>Registers the handlers that both tables share.</summary>
    public static void BindCommon(Table table, BattleController controller, BoardRenderController board)
    {
        Bind(table, Table.NoopHandler,
            UI, DefensePercent, MuteAttack, MinimumHealthPercent, MultiStrike, ModifyAffinityMultiplier, ExtraTime, ModifyTeamRecoveryPercent,
            AllSelfPercent, AllSelfFlat, AllTeamPercent, AllTeamFlat, BaseSelfPercent, BaseSelfFlat, BaseTeamPercent, BaseTeamFlat,
            CriticalSelfPercent, CriticalSelfFlat, CriticalTeamPercent, CriticalTeamFlat, TeamUpSelfPercent, TeamUpSelfFlat, TeamUpTeamPercent, TeamUpTeamFlat,
            ConvertDamage, MultiProc, ActiveTurns, Status, MultiplyTeamRecovery, ModifyHeroAffinity, ModifyEnemyAffinity, Flee, Taunt, Silence,
            ResetOnWaveClear,
            ModifyHealthFlat, ModifyHealthTotalPercent, ModifyHeroesHealth, IgnoreDefenseFlat, IgnoreDefensePercent, Dodge, Blind, ModifyHeroesRecoveryPercent,
            ModifyAttack, ModifyRecovery, ModifyRes, ModifyHeroStat, ModifyEnemyStat, SetHeroStat, SetEnemyStat);
        BindQuietly(table, Table.NoopHandler, FilterGems);

        Bind(table, table.FlyOff, FlyOff);
        Bind(table, table.Cooldown, Cooldown);
        BindQuietly(table, table.SubSkill, NewSkill, SubSkill);
        BindQuietly(table, table.PlaceIcon, BattleIcon, EnemyIcon, HealthIcon, HeroIcon);
        BindQuietly(table, table.ManipulateVar, AddVar, ClampVar, ResetVar, ScaleVar, SetVar, SubVar);
        BindQuietly(table, table.WatchVar, WatchVar);
        BindQuietly(table, table.Spend, Spend);
        BindQuietly(table, controller.SkillEvents.CalloutEffect, Callout);

        Bind(table, board.MakeMatch, MakeMatch);
        Bind(table, board.PickGems, PickGems);
        Bind(table, board.GetGems, GetGems);
        Bind(table, board.DestroyGems, DestroyGems);
        Bind(table, board.ConvertGem, ConvertGem);
        Bind(table, board.PlaceGem, PlaceGem);
        Bind(table, board.GemFamily, Effect.GemFamily);
        Bind(table, board.ModifyDropRate, ModifyDropRate);
        Bind(table, board.GemStatusEffect, GemHeal, GemLeech, GemPetrify, GemBomb, GemCharge, GemPoison);
        Bind(table, board.TileArmor, TileArmor);
        Bind(table, board.TileStatusEffect, TileHeal, TileInfected, TilePunchout, TilePoison);
        Bind(table, board.Shuffle, Shuffle);
        Bind(table, board.CleanseGemStatus, GemCleanse);
    }

    public static void BindHeroSkills(Table table, BattleController controller)
    {
        BindBothSides(table, controller);
        BindQuietly(table, table.HeroSkillEvent, Effect.Event);
        Bind(table, table.HealFlat, HealFlat);
        Bind(table, table.HealHeroPercent, HealHeroPercent);
        Bind(table, table.HealAttackPercent, HealAttackPercent);
        Bind(table, table.HealGems, HealGems);
        Bind(table, table.DefenseFlat, DefenseFlat);
        Bind(table, table.HeroSkillDamage,
            Damage, DamageExact, DamagePierce,
            DamageSingleFlat, DamageSingleFlatPierce, DamageSingleAttackPercent, DamageSingleAttackPercentPierce, DamageSingleHealthPercent,
            DamageSingleHealthPercentPierce,
            DamageSingleHPPercent, DamageSingleHPPercentPierce, DamageSingleRCVPercent, DamageSingleRCVPercentPierce, DamageSingleGemsFlat,
            DamageSingleGemsFlatPierce,
            DamageMultipleFlat, DamageMultipleFlatPierce, DamageMultipleAttackPercent, DamageMultipleAttackPercentPierce, DamageMultipleHealthPercent,
            DamageMultipleHealthPercentPierce, DamageMultipleHPPercent, DamageMultipleHPPercentPierce, DamageMultipleRCVPercent, DamageMultipleRCVPercentPierce,
            DamageMultipleGemsFlat, DamageMultipleGemsFlatPierce);
    }

    public static void BindEnemySkills(Table table, BattleController controller)
    {
        BindBothSides(table, controller);
        BindQuietly(table, controller.SkillEvents.EnemySkillEvent, Effect.Event);
        Bind(table, controller.SkillActions.SkillHealEnemy, HealFlat, HealAttackPercent, HealGems);
        Bind(table, controller.SkillActions.EnemySkillDamageHandler,
            Damage, DamageExact, DamagePierce, DamageSingleFlat, DamageSingleAttackPercent, DamageSingleHealthPercent, DamageSingleHPPercent);
        // These are not implemented for enemy skills. Views are notified only.
        Bind(table, Table.NoopHandler,
            HealHeroPercent, DefenseFlat,
            DamageSingleFlatPierce, DamageSingleAttackPercentPierce, DamageSingleHealthPercentPierce, DamageSingleHPPercentPierce, DamageSingleRCVPercent,
            DamageSingleRCVPercentPierce, DamageSingleGemsFlat, DamageSingleGemsFlatPierce,
            DamageMultipleFlat, DamageMultipleFlatPierce, DamageMultipleAttackPercent, DamageMultipleAttackPercentPierce, DamageMultipleHealthPercent,
            DamageMultipleHealthPercentPierce, DamageMultipleHPPercent, DamageMultipleHPPercentPierce, DamageMultipleRCVPercent, DamageMultipleRCVPercentPierce,
            DamageMultipleGemsFlat, DamageMultipleGemsFlatPierce);
    }

    private static void BindBothSides(Table table, BattleController controller)
    {
        Bind(table, table.HealFlat, HealPlayer);
        Bind(table, table.HealPlayerPercent, HealPlayerPercent);
        Bind(table, controller.SkillActions.SkillHealEnemy, HealEnemy, HealEnemyFlat, HealEnemyPercent);
        Bind(table, controller.SkillActions.SkillDischargeHero, DischargeHero);
        Bind(table, controller.SkillActions.SkillLoadEnemyHeroAsset, LoadEnemyHeroAsset);
        Bind(table, table.TurnIncreaseMultiple, TurnIncreaseMultiple);
        Bind(table, table.TurnIncreaseSingle, TurnIncreaseSingle);
        Bind(table, table.KnockoutHero, KnockoutHero);
        Bind(table, table.KnockoutHeroEx, KnockoutEx);
        Bind(table, table.DispelPlayerSkills, DispelPlayerSkills);
        Bind(table, table.DispelTarget, DispelTarget);
        Bind(table, table.Assassinate, Assassinate);
        Bind(table, table.SpawnEnemy, SpawnEnemy);
        BindQuietly(table, controller.SkillEvents.DispelEnemySkills, DispelEnemySkills);
        BindQuietly(table, controller.SkillEvents.AnnounceSkill, Announce);
    }

    private static void Bind(Table table, EffectHandler handler, params ReadOnlySpan<SkillEffectType> effects)
    {
        foreach (var effect in effects) table.Bind(effect, handler, proxyEvent: true);
    }

    /// <summary>Views are not notified of these, or in another way.</summary>
    private static void BindQuietly(Table table, EffectHandler handler, params ReadOnlySpan<SkillEffectType> effects)
    {
        foreach (var effect in effects) table.Bind(effect, handler, proxyEvent: false);
    }
}
