using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The end of a wave, and that of the battle. What the player sees of it depends on the mode, and is up to the scene.</summary>
public sealed partial class BattleController
{
    private IEnumerator CollectDropsHandler()
    {
        var report = Scene?.ReportWaveClear();
        yield return EndSkills();
        yield return NotifyObservers(observer => observer.GamerAttackEnd());
        yield return NotifyObservers(observer => observer.CollectAllEnemyDrops(Wave));
        if (report is not null) yield return report.Outcome;
        yield return WaveOutro();
    }

    private IEnumerator GamerWinHandler()
    {
        EndGame(didWin: true);
        yield return NotifyObservers(observer => observer.GamerWin());
        if (Scene is { } scene) yield return scene.ShowVictory();
    }

    /// <summary>The team has fallen. Some modes offer to go on.</summary>
    private IEnumerator GamerLoseWaitForInput()
    {
        Battle.MoveClock = 0;
        if (Scene is { } scene) yield return scene.OfferContinue();
        else
        {
            Battle.POWGameOver(false);
            StateMachine.Send("gamerInvestedContinueForfeit");
        }
    }

    /// <summary>The player goes on: the team stands up again.</summary>
    private IEnumerator ResetLoss()
    {
        if (Model.ContinueTracker?.Provider is { PlayerWillContinue: false, DivestedContinueId: { Length: > 0 } id }) Battle.POWDivestedContinue(id);
        var healed = Battle.ResetHPToMax();
        Battle.ResetTurnStats();
        // A bar that was full grows at once.
        if (BattleTeamView.Live() is { HealthBar: var bar } view && (healed < 0 || (bar.CurrentHealth >= bar.MaxHealth && Battle.MaxTeamHealthPoints > bar.MaxHealth)))
            view.SetTeamHealth(Battle.CurrentTeamHealthPoints);
        else yield return NotifyTeamHealth(Battle.CurrentTeamHealthPoints);
    }

    /// <summary>Lost for good.</summary>
    private IEnumerator GamerLoseHandler()
    {
        GameInProgress = false;
        ResetTimeScale();
        Scene?.ClearModals();
        yield return NotifyObservers(observer => observer.GamerLose());
        if (Scene is { } scene) yield return scene.LeaveAfterDefeat();
    }

    private IEnumerator ModeTimeoutHandler()
    {
        // The pause menu must not open, and leave, while the battle leaves by itself.
        GameInProgress = false;
        if (Scene is { } scene) yield return scene.ShowModeTimeout();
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
