using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The timing of a battle: delays, waits that can be skipped, and routines that others wait for.</summary>
public sealed partial class BattleController
{
    private List<Routine> _debugWaits = [];
    internal double SoonestPlayerTurn { get; private set; }
    internal double SoonestEnemyAttack { get; private set; }

    /// <summary>Whether waits that allow it are skipped, for the rest of the battle.</summary>
    public bool IsSkippingToEnd { get; private set; }

    /// <summary>Rate of the game clock outside of slow motion.</summary>
    public double NormalTimeScale { get; set; } = 1;

    /// <summary>The game time at which the next hint shows.</summary>
    public double NextHint { get; set; }

    public void SkipToEnd() => IsSkippingToEnd = true;

    /// <summary>Ends slow motion. A paused battle stays paused.</summary>
    public void ResetTimeScale() => Clock.Rate = NormalTimeScale;

    public void DelayPlayerTurn(float secondsFromNow) => SoonestPlayerTurn = Math.Max(SoonestPlayerTurn, Clock.Time + secondsFromNow);

    /// <summary>Delays the enemies' attack, and also the end of the team's attack.</summary>
    public void DelayEnemyAttack(float secondsFromNow) => SoonestEnemyAttack = Math.Max(SoonestEnemyAttack, Clock.Time + secondsFromNow);

    public void ResetHint() => NextHint = Clock.Time + Battle.Board.HintTime;

    /// <summary>Registers a routine for the next <see cref="WaitDebug"/>.</summary>
    public void AddDebugWait(Routine? wait)
    {
        if (wait is not null) _debugWaits.Add(wait);
    }

    /// <summary>Waits for the routines registered so far.</summary>
    public IEnumerator WaitDebug()
    {
        if (_debugWaits.Count == 0) yield break;
        var routines = _debugWaits;
        _debugWaits = [];
        foreach (var wait in routines) yield return wait.Outcome;
    }

    /// <param name="seconds">Of real time.</param>
    public IEnumerator SkippableWaitForSeconds(float seconds)
    {
        var end = Clock.RealTime + seconds;
        while (!IsSkippingToEnd && Clock.RealTime < end) yield return null;
    }
}
