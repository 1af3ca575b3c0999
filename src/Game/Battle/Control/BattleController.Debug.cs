using System.Collections;

namespace QV;

/// <summary>Shortcuts for developers. They mark the ledger, so that only servers for developers accept the result.</summary>
public sealed partial class BattleController
{
    /// <summary>Kills the enemies of the current wave in the player's turn. High scores of raid bosses have no such end.</summary>
    public void DebugKill()
    {
        if (Moves.IsWaitingForMatch && Model.RaidBoss?.ConfigRaidBoss is not { IsHighScoreMode: true }) StateMachine.Send("debugKill");
    }

    /// <summary>Charges the skill of a hero completely.</summary>
    public void DebugChargeToMax(BattleTeamHero hero)
    {
        if (hero.ActiveSkill is not { } skill) return;
        Battle.POWDebugCheat("Charge");
        skill.SetCharge(1);
        SkillTurns.UpdateSkillsCharge(hero);
    }

    private IEnumerator DebugKillHandler()
    {
        Battle.POWDebugCheat("Kill");
        // Locks the board, and stops the clock.
        yield return NotifyObservers(observer => observer.GamerTimeout());
        if (Model.RaidBoss is not { } boss)
        {
            yield return Waves.AdGameKillHandler();
            yield break;
        }
        var (damage, attacks) = (boss.CurrentHealthAsDouble, boss.TotalAttacks);
        yield return Raid.StartRaidBossDamage(damage, null);
        yield return Raid.AnimateRaidBossDamage(damage, attacks, damage);
        Raid.ExitRaidBoss();
    }
}
