using System.Collections;
using System.Collections.Frozen;

namespace QV;

public sealed partial class BattleController
{
    /// <summary>The routines that states of the turn machine run by name. The content check validates the names in machine files.</summary>
    internal static readonly FrozenDictionary<string, Func<BattleController, IEnumerator>> TurnRoutines =
        new Dictionary<string, Func<BattleController, IEnumerator>>
        {
            [nameof(Waves.SetupHandler)] = static battle => battle.Waves.SetupHandler(),
            [nameof(Waves.GameStartHandler)] = static battle => battle.Waves.GameStartHandler(),
            [nameof(Waves.SwitchGameModeHandler)] = static battle => battle.Waves.SwitchGameModeHandler(),
            [nameof(Waves.PlaceRaidBossHandler)] = static battle => battle.Waves.PlaceRaidBossHandler(),
            [nameof(Waves.WaitForTransitionCoverHandler)] = static battle => battle.Waves.WaitForTransitionCoverHandler(),
            [nameof(Waves.PlaceCameraHandler)] = static battle => battle.Waves.PlaceCameraHandler(),
            [nameof(Waves.DropInitialBoardHandler)] = static battle => battle.Waves.DropInitialBoardHandler(),
            [nameof(Waves.OpenPortalHandler)] = static battle => battle.Waves.OpenPortalHandler(),
            [nameof(Waves.NextWaveHandler)] = static battle => battle.Waves.NextWaveHandler(),
            [nameof(Waves.SpawnEnemyDeckHandler)] = static battle => battle.Waves.SpawnEnemyDeckHandler(),
            [nameof(Waves.WaveStartHandler)] = static battle => battle.Waves.WaveStartHandler(),
            [nameof(Waves.AdGameHandler)] = static battle => battle.Waves.AdGameHandler(),
            [nameof(Waves.AdGameKillHandler)] = static battle => battle.Waves.AdGameKillHandler(),

            [nameof(Turns.TurnBeginHandler)] = static battle => battle.Turns.TurnBeginHandler(),
            [nameof(Turns.PlayerReadyHandler)] = static battle => battle.Turns.PlayerReadyHandler(),
            [nameof(Scoring.TryCollapseHandler)] = static battle => battle.Scoring.TryCollapseHandler(),
            [nameof(Scoring.AutoGemCollapse)] = static battle => battle.Scoring.AutoGemCollapse(),
            [nameof(Scoring.TapGemCollapse)] = static battle => battle.Scoring.TapGemCollapse(),
            [nameof(Turns.ForcedProgressionHandler)] = static battle => battle.Turns.ForcedProgressionHandler(),
            [nameof(SkillTurns.TryTapQueueHandler)] = static battle => battle.SkillTurns.TryTapQueueHandler(),
            [nameof(TeamTurn.GamerTapAttackHandler)] = static battle => battle.TeamTurn.GamerTapAttackHandler(),
            [nameof(SkillTurns.WaitForSkillFX)] = static battle => battle.SkillTurns.WaitForSkillFX(),
            [nameof(Moves.GamerMatchHandler)] = static battle => battle.Moves.GamerMatchHandler(),
            [nameof(Turns.GamerTimeoutHandler)] = static battle => battle.Turns.GamerTimeoutHandler(),
            [nameof(TeamTurn.GamerAttackHandler)] = static battle => battle.TeamTurn.GamerAttackHandler(),

            [nameof(EnemyTurn.EnemyAttackHandler)] = static battle => battle.EnemyTurn.EnemyAttackHandler(),
            [nameof(SkillTurns.EndEnemySkillsHandler)] = static battle => battle.SkillTurns.EndEnemySkillsHandler(),
            [nameof(Turns.CleanupHandler)] = static battle => battle.Turns.CleanupHandler(),
            [nameof(Turns.TurnEndHandler)] = static battle => battle.Turns.TurnEndHandler(),

            [nameof(Endings.CollectDropsHandler)] = static battle => battle.Endings.CollectDropsHandler(),
            [nameof(Endings.GamerLoseWaitForInput)] = static battle => battle.Endings.GamerLoseWaitForInput(),
            [nameof(Endings.ResetLoss)] = static battle => battle.Endings.ResetLoss(),
            [nameof(Endings.GamerWinHandler)] = static battle => battle.Endings.GamerWinHandler(),
            [nameof(Endings.GamerLoseHandler)] = static battle => battle.Endings.GamerLoseHandler(),
            [nameof(Endings.ModeTimeoutHandler)] = static battle => battle.Endings.ModeTimeoutHandler(),
            [nameof(Raid.RaidBossDeathHandler)] = static battle => battle.Raid.RaidBossDeathHandler(),
            [nameof(DebugKillHandler)] = static battle => battle.DebugKillHandler(),
            [nameof(Endings.End)] = static battle => battle.Endings.End(),
            [nameof(Endings.ForceSocialPollAndPop)] = static battle => battle.Endings.ForceSocialPollAndPop(),
        }.ToFrozenDictionary();
}
