using System.Collections;
using QV.Config;
using QV.Protocol.POW;
using Vantorial.Engine;

namespace QV;

/// <summary>Handles the end of waves and of the battle. The scene shows the results, depending on the mode.</summary>
internal sealed class BattleEndings(BattleController controller) : BattlePart(controller)
{
    private int _collectedWave = -1;

    public bool IsLastWave => Battle.CurrentWaveIdx >= Battle.Waves.Count - 1;

    /// <summary>Ends the turn if the team has died. If its last attack has cleared the wave, the drops are collected first.</summary>
    public bool EndIfTeamDied()
    {
        if (!Turns.IsTeamDead) return false;
        var isWaveWon = Turns.IsWaveCleared && GameMode != MissionParentType.RaidBoss;
        if (!isWaveWon) StateMachine.Send("gamerLose");
        else if (ActiveStateName != BattlePhase.CollectDrops) StateMachine.Send("collectDrops");
        return true;
    }

    public IEnumerator CollectDropsHandler()
    {
        _collectedWave = Battle.CurrentWaveIdx;
        // The next wave has at least one turn.
        if (!Turns.IsOutOfTurns) Scene?.UpdateTurns();
        var report = StartRoutineFast(Reports.ReportWaveClear());
        yield return SkillTurns.EndSkills();
        yield return NotifyObservers(observer => observer.GamerAttackEnd());
        yield return NotifyObservers(observer => observer.CollectAllEnemyDrops(Wave));
        if (report is not null) yield return report.Outcome;
        yield return Waves.WaveOutro();
        // A team that dies together with the last enemy has won.
        if (Turns.IsTeamDead && !IsLastWave) StateMachine.Send("gamerLose");
    }

    public IEnumerator GamerWinHandler()
    {
        EndGame(didWin: true);
        yield return NotifyObservers(observer => observer.GamerWin());
        var results = Reports.ReportVictory();
        Scene?.ShowVictory(results);
    }

    /// <summary>Handles the defeat of the team. Missions can be continued.</summary>
    public IEnumerator GamerLoseWaitForInput()
    {
        Battle.MoveClock = 0;
        Scene?.ShowDefeat();
        switch (GameMode)
        {
            case MissionParentType.RaidBoss:
                Scene?.EnableSkipButton();
                yield return Controller.NotifyObserversSkippable(static observer => observer.GamerDramaLose());
                break;
            case MissionParentType.GuildWar or MissionParentType.Practice:
                Controller.GameInProgress = false;
                yield return NotifyObservers(static observer => observer.GamerDramaLose());
                break;
            default:
                var tracker = Model.ContinueTracker!;
                Battle.POWPlayerDeath(tracker.CanWatchVideo());
                if (Scene is { } scene) yield return scene.OfferContinue();
                if (ActiveStateName != BattlePhase.LoseWait) yield break;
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
    public IEnumerator ResetLoss()
    {
        if (Model.ContinueTracker?.Provider is { PlayerWillContinue: false, DivestedContinueId: { Length: > 0 } id }) Battle.POWDivestedContinue(id);
        var healed = Battle.ResetHPToMax();
        Battle.ResetTurnStats();
        // The team has at least one more turn.
        if (!Turns.IsOutOfTurns) Scene?.UpdateTurns();
        BattleTeamView.Live()?.ShowRevival();
        // If the bar was full, it is updated immediately.
        if (BattleTeamView.Live() is { HealthBar: var bar } view
            && (healed < 0 || (bar.CurrentHealth >= bar.MaxHealth && Battle.MaxTeamHealthPoints > bar.MaxHealth)))
            view.SetTeamHealth(Battle.CurrentTeamHealthPoints);
        else yield return EnemyTurn.NotifyTeamHealth(Battle.CurrentTeamHealthPoints);
        if (Turns.IsWaveCleared) StateMachine.Send(_collectedWave == Battle.CurrentWaveIdx ? "nextWave" : "collectDrops");
    }

    /// <summary>Ends the battle as lost.</summary>
    public IEnumerator GamerLoseHandler()
    {
        Controller.GameInProgress = false;
        Controller.ResetTimeScale();
        Scene?.ClearModals();
        yield return NotifyObservers(observer => observer.GamerLose());
        var report = Reports.ReportDefeat();
        if (Scene is { } scene) yield return scene.LeaveAfterDefeat(report);
    }

    public IEnumerator ModeTimeoutHandler()
    {
        // The pause menu must not open now, since quitting there would leave the battle twice.
        Controller.GameInProgress = false;
        if (Scene is not { } scene) yield break;
        scene.ClearModals();
        yield return scene.ShowModeTimeout();
    }

    public IEnumerator End() { yield return null; }

    /// <summary>Updates friends and messages, and leaves the battle. Only state machines call it, by its name.</summary>
    public IEnumerator ForceSocialPollAndPop()
    {
        if (Scene is { } scene) yield return scene.PollSocialDataAndLeave();
    }

    public void EndGame(bool didWin)
    {
        Controller.GameInProgress = false;
        Scene?.ClearModals();
        Controller.ResetTimeScale();
        Battle.POWGameOver(didWin);
    }
}
