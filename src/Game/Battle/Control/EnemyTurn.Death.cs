using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

internal sealed partial class EnemyTurn
{
    /// <summary>Shows the death of an enemy after the attacks on it, and triggers skills that react to the death.</summary>
    /// <param name="hitRoutines">The routines to wait for first.</param>
    /// <param name="sem">The number of attacks that are still playing, see <see cref="TeamTurn.AttackEnemyRoutine"/>.</param>
    public IEnumerator KillEnemyRoutine(BattleEnemy targetEnemy, List<Routine>? hitRoutines, Dictionary<BattleEnemy, int>? sem)
    {
        if (hitRoutines is not null) yield return WaitForAll(hitRoutines);
        if (sem is not null) yield return WaitForAttacks(targetEnemy, sem);
        Battle.POWEnemyDeath(targetEnemy);
        yield return NotifyObservers(observer => observer.EnemyDeath(targetEnemy));

        var enemySkills = Skills.TriggeredEnemySkills(SkillResolution.TriggerContext(EnemySkillTriggerType.EnemyDeath, vs: targetEnemy));
        var selfDeath = SkillResolution.TriggerContext(EnemySkillTriggerType.SelfDeath, vs: targetEnemy);
        enemySkills.AddRange(targetEnemy.EachSkill((_, skill) => skill.TryTrigger(selfDeath), allowDead: true));
        if (enemySkills.Count > 0) yield return Skills.ResolvePendingEnemySkills();

        var death = SkillResolution.TriggerContext(SkillTriggerType.EnemyDeath, vs: targetEnemy);
        yield return Skills.ResolveSkills(Skills.EachSkillByPriority((_, skill) =>
        {
            skill.SetKilled(targetEnemy);
            return skill.TryTrigger(death);
        }), true);
        yield return Skills.ResolveEnemySkills(targetEnemy.EachSkill(static (_, skill) => skill.Dispel(), allowDead: true), true);
    }

    /// <summary>Ends one frame after the last attack on the enemy.</summary>
    private static IEnumerator WaitForAttacks(BattleEnemy enemy, Dictionary<BattleEnemy, int> sem)
    {
        while (sem.TryGetValue(enemy, out var count))
        {
            yield return null;
            if (count < 1) break;
        }
    }

    /// <summary>Called when the player taps the drop of an enemy.</summary>
    public void EnemyDropTapped(BattleEnemy enemy)
    {
        if (Moves.IsWaitingForMatch && enemy.HasDrop()) StartRoutineFast(NotifyEnemyDrop(enemy));
    }

    private IEnumerator NotifyEnemyDrop(BattleEnemy enemy) => NotifyObservers(observer => observer.CollectEnemyDrop(Wave, enemy));

    public IEnumerator FocusOnEnemy(BattleView view, BattleEnemy enemy)
    {
        yield return Controller.WaitDebug();
        while (Waves.IsSpawning) yield return null;
        if (SkillTurns.SkillActivatorIsRunning || !Moves.IsWaitingForMatch || enemy.CurrentHealthPoints <= 0) yield break;
        Controller.AddDebugWait(view.FocusOnEnemy(enemy));
    }
}
