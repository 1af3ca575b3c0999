using System.Collections;
using QV.Config;
using QV.Protocol.POW;
using Vantorial.Engine;

namespace QV;

/// <summary>Handles the end of waves and of the battle. The scene shows the results, depending on the mode.</summary>
public sealed partial class BattleController
{
    private int _collectedWave = -1;

    private bool IsLastWave => Battle.CurrentWaveIdx >= Battle.Waves.Count - 1;

    /// <summary>Ends the turn if the team has died. If its last attack has cleared the wave, the drops are collected first.</summary>
    private bool EndIfTeamDied()
    {
        if (!IsTeamDead) return false;
        var isWaveWon = IsWaveCleared && GameMode != MissionParentType.RaidBoss;
        if (!isWaveWon) StateMachine.Send("gamerLose");
        else if (ActiveStateName != "CollectDrops") StateMachine.Send("collectDrops");
        return true;
    }

    private IEnumerator CollectDropsHandler()
    {
        _collectedWave = Battle.CurrentWaveIdx;
        // The next wave has at least one turn.
        if (!IsOutOfTurns) Scene?.UpdateTurns();
        var report = StartRoutineFast(ReportWaveClear());
        yield return EndSkills();
        yield return NotifyObservers(observer => observer.GamerAttackEnd());
        yield return NotifyObservers(observer => observer.CollectAllEnemyDrops(Wave));
        if (report is not null) yield return report.Outcome;
        yield return WaveOutro();
        // A team that dies together with the last enemy has won.
        if (IsTeamDead && !IsLastWave) StateMachine.Send("gamerLose");
    }

    private IEnumerator GamerWinHandler()
    {
        EndGame(didWin: true);
        yield return NotifyObservers(observer => observer.GamerWin());
        var results = ReportVictory();
        Scene?.ShowVictory(results);
    }

    /// <summary>Handles the defeat of the team. Missions can be continued.</summary>
    private IEnumerator GamerLoseWaitForInput()
    {
        Battle.MoveClock = 0;
        Scene?.ShowDefeat();
        switch (GameMode)
        {
            case MissionParentType.RaidBoss:
                Scene?.EnableSkipButton();
                yield return NotifyObserversSkippable(static observer => observer.GamerDramaLose());
                break;
            case MissionParentType.GuildWar or MissionParentType.Practice:
                GameInProgress = false;
                yield return NotifyObservers(static observer => observer.GamerDramaLose());
                break;
            default:
                var tracker = Model.ContinueTracker!;
                Battle.POWPlayerDeath(tracker.CanWatchVideo());
                if (Scene is { } scene) yield return scene.OfferContinue();
                if (ActiveStateName != "LoseWait") yield break;
                if (tracker.Provider.PlayerWillContinue)
                {
                    Continue(tracker);
                    yield break;
                }
                Battle.POWInvestedContinue(InvestedContinueMethod.Quit);
                tracker.EndContinue();
                break;
        }
        Battle.POWGameOver(false);
        StateMachine.Send("gamerInvestedContinueForfeit");
    }

    private void Continue(BattleContinueTracker tracker)
    {
        Battle.SetPowerAttackMultiplier(tracker.Provider.PowerAttackMultiplier);
        Battle.POWInvestedContinue(tracker.Provider.PowContinueMethod);
        StateMachine.Send(Wave.WaveType == MissionWaveType.Puzzle ? "adGameContinue" : "gamerInvestedContinue");
        Analytics.Instance.BattleMissionContinue(Model, Battle);
        tracker.EndContinue();
    }

    /// <summary>Continues a lost battle with a revived team.</summary>
    private IEnumerator ResetLoss()
    {
        if (Model.ContinueTracker?.Provider is { PlayerWillContinue: false, DivestedContinueId: { Length: > 0 } id }) Battle.POWDivestedContinue(id);
        var healed = Battle.ResetHPToMax();
        Battle.ResetTurnStats();
        // The team has at least one more turn.
        if (!IsOutOfTurns) Scene?.UpdateTurns();
        BattleTeamView.Live()?.ShowRevival();
        // If the bar was full, it is updated immediately.
        if (BattleTeamView.Live() is { HealthBar: var bar } view && (healed < 0 || (bar.CurrentHealth >= bar.MaxHealth && Battle.MaxTeamHealthPoints > bar.MaxHealth)))
            view.SetTeamHealth(Battle.CurrentTeamHealthPoints);
        else yield return NotifyTeamHealth(Battle.CurrentTeamHealthPoints);
        if (IsWaveCleared) StateMachine.Send(_collectedWave == Battle.CurrentWaveIdx ? "nextWave" : "collectDrops");
    }

    /// <summary>Ends the battle as lost.</summary>
    private IEnumerator GamerLoseHandler()
    {
        GameInProgress = false;
        ResetTimeScale();
        Scene?.ClearModals();
        yield return NotifyObservers(observer => observer.GamerLose());
        var report = ReportDefeat();
        if (Scene is { } scene) yield return scene.LeaveAfterDefeat(report);
    }

    private IEnumerator ModeTimeoutHandler()
    {
        // The pause menu must not open now, since quitting there would leave the battle twice.
        GameInProgress = false;
        if (Scene is not { } scene) yield break;
        scene.ClearModals();
        yield return scene.ShowModeTimeout();
    }

    private IEnumerator End() { yield return null; }

    private void EndGame(bool didWin)
    {
        GameInProgress = false;
        Scene?.ClearModals();
        ResetTimeScale();
        Battle.POWGameOver(didWin);
    }
}
