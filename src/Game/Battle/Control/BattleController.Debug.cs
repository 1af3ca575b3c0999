using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Shortcuts for developers. They mark the ledger, so that only servers for developers accept the result.</summary>
public sealed partial class BattleController
{
    /// <summary>Kills the enemies of the current wave in the player's turn. High scores of raid bosses have no such end.</summary>
    public void DebugKill()
    {
        if (IsWaitingForMatch && Model.RaidBoss?.ConfigRaidBoss is not { IsHighScoreMode: true }) StateMachine.Send("debugKill");
    }

    private IEnumerator DebugKillHandler()
    {
        Battle.POWDebugCheat("Kill");
        // Locks the board, and stops the clock.
        yield return NotifyObservers(observer => observer.GamerTimeout());
        if (Model.RaidBoss is not { } boss)
        {
            yield return AdGameKillHandler();
            yield break;
        }
        var (damage, attacks) = (boss.CurrentHealthAsDouble, boss.TotalAttacks);
        yield return StartRaidBossDamage(damage, null);
        yield return AnimateRaidBossDamage(damage, attacks, damage);
        ExitRaidBoss();
    }
}
