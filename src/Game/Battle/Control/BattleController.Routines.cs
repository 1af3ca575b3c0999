using System.Collections;
using System.Collections.Frozen;

namespace QV;

public sealed partial class BattleController
{
    /// <summary>The routines that states of the turn machine run by name. The content check validates the names in machine files.</summary>
    internal static readonly FrozenDictionary<string, Func<BattleController, IEnumerator>> TurnRoutines =
        new Dictionary<string, Func<BattleController, IEnumerator>>
        {
            [nameof(SetupHandler)] = static battle => battle.SetupHandler(),
            [nameof(GameStartHandler)] = static battle => battle.GameStartHandler(),
            [nameof(SwitchGameModeHandler)] = static battle => battle.SwitchGameModeHandler(),
            [nameof(PlaceRaidBossHandler)] = static battle => battle.PlaceRaidBossHandler(),
            [nameof(WaitForTransitionCoverHandler)] = static battle => battle.WaitForTransitionCoverHandler(),
            [nameof(PlaceCameraHandler)] = static battle => battle.PlaceCameraHandler(),
            [nameof(DropInitialBoardHandler)] = static battle => battle.DropInitialBoardHandler(),
            [nameof(OpenPortalHandler)] = static battle => battle.OpenPortalHandler(),
            [nameof(NextWaveHandler)] = static battle => battle.NextWaveHandler(),
            [nameof(SpawnEnemyDeckHandler)] = static battle => battle.SpawnEnemyDeckHandler(),
            [nameof(WaveStartHandler)] = static battle => battle.WaveStartHandler(),
            [nameof(AdGameHandler)] = static battle => battle.AdGameHandler(),
            [nameof(AdGameKillHandler)] = static battle => battle.AdGameKillHandler(),

            [nameof(TurnBeginHandler)] = static battle => battle.TurnBeginHandler(),
            [nameof(PlayerReadyHandler)] = static battle => battle.PlayerReadyHandler(),
            [nameof(TryCollapseHandler)] = static battle => battle.TryCollapseHandler(),
            [nameof(AutoGemCollapse)] = static battle => battle.AutoGemCollapse(),
            [nameof(TapGemCollapse)] = static battle => battle.TapGemCollapse(),
            [nameof(ForcedProgressionHandler)] = static battle => battle.ForcedProgressionHandler(),
            [nameof(TryTapQueueHandler)] = static battle => battle.TryTapQueueHandler(),
            [nameof(GamerTapAttackHandler)] = static battle => battle.GamerTapAttackHandler(),
            [nameof(WaitForSkillFX)] = static battle => battle.WaitForSkillFX(),
            [nameof(GamerMatchHandler)] = static battle => battle.GamerMatchHandler(),
            [nameof(GamerTimeoutHandler)] = static battle => battle.GamerTimeoutHandler(),
            [nameof(GamerAttackHandler)] = static battle => battle.GamerAttackHandler(),

            [nameof(EnemyAttackHandler)] = static battle => battle.EnemyAttackHandler(),
            [nameof(EndEnemySkillsHandler)] = static battle => battle.EndEnemySkillsHandler(),
            [nameof(CleanupHandler)] = static battle => battle.CleanupHandler(),
            [nameof(TurnEndHandler)] = static battle => battle.TurnEndHandler(),

            [nameof(CollectDropsHandler)] = static battle => battle.CollectDropsHandler(),
            [nameof(GamerLoseWaitForInput)] = static battle => battle.GamerLoseWaitForInput(),
            [nameof(ResetLoss)] = static battle => battle.ResetLoss(),
            [nameof(GamerWinHandler)] = static battle => battle.GamerWinHandler(),
            [nameof(GamerLoseHandler)] = static battle => battle.GamerLoseHandler(),
            [nameof(ModeTimeoutHandler)] = static battle => battle.ModeTimeoutHandler(),
            [nameof(RaidBossDeathHandler)] = static battle => battle.RaidBossDeathHandler(),
            [nameof(DebugKillHandler)] = static battle => battle.DebugKillHandler(),
            [nameof(End)] = static battle => battle.End(),
        }.ToFrozenDictionary();
}
