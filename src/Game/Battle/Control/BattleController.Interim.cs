/*
 * Holds the battle, its model and its views for the turn flow, and answers questions such as
 * whether the team is dead or its clock has run out. Attacks lower an enemy's health here and are
 * written to the ledger, while observers are told of deaths, enemy attacks and team health.
 * Routines that run side by side are collected in lists and waited for together. Battle, Model and
 * StateMachine start as null and must be set before members that read them are used.
 */
using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Members that the turn flow brings with it. Delete this file when it is there.</summary>
public sealed partial class BattleController
{
    private readonly List<Routine> _debugWaits = [];
    private long _healthChangeCount;

    public Battle Battle { get; set; } = null!;
    public BattleSceneModel Model { get; set; } = null!;
    public BoardRenderController? BoardRenderController { get; set; }
    public BattleTeamView? BattleTeamView { get; set; }
    public BattleView? BattleView { get; set; }
    public Machine StateMachine { get; private set; } = null!;
    public Routine? SpawnWait { get; set; }
    public bool PastMatch { get; private set; }
    public string ActiveStateName => StateMachine.StateName;
    private MissionParentType GameMode => Model.GameMode;
    private bool IsSpawning => SpawnWait is { Ended: false };
    /// <summary>
    /// Without a provider that sets a clock above 0, the clock is never over, even when
    /// Battle.MoveClock is 0.
    /// </summary>
    private bool IsMoveClockOver => Model.MissionProvider is { MoveClock: > 0 } && Battle.MoveClock <= 0;
    /// <summary>
    /// Health still to be added by skills or by the turn counts too: a team at 0 with a pending
    /// increase of 50 is not dead.
    /// </summary>
    private bool IsTeamDead => Battle is { CurrentTeamHealthPoints: <= 0, SkillTeamHealthPointsIncrease: <= 0, TurnTeamHealthPointsIncrease: <= 0 };
    private static Random Random => Formulas.Random;
    private static SharedExpressionContext Formulas => ConfigManager.Data.SharedExpressionContext;

    private void Launch(IEnumerator steps, List<Routine> waits)
    {
        if (StartRoutineFast(steps) is { } routine) waits.Add(routine.AwaitedLater());
    }

    private static IEnumerator WaitForAll(List<Routine> waits)
    {
        // An index instead of foreach, since a routine may add to the list during the wait. Such
        // additions are waited for too.
        for (var i = 0; i < waits.Count; i++) yield return waits[i];
    }

    public void AddDebugWait(Routine? wait)
    {
        if (wait is not null) _debugWaits.Add(wait);
    }

    public IEnumerator WaitDebug()
    {
        var waits = _debugWaits.ToArray();
        // Emptied before the waiting starts, so routines registered meanwhile stay for the next
        // call.
        _debugWaits.Clear();
        foreach (var wait in waits) yield return wait.Outcome;
    }

    public IEnumerator UpdateTurnCount(BattleEnemy enemy) => NotifyObservers(observer => observer.UpdateTurnCount(enemy));

    private IEnumerator NotifyTeamHealth(double health)
    {
        // Taken at the call and not when the steps run, since this method is no iterator. The
        // higher number marks the later change.
        var order = ++_healthChangeCount;
        return NotifyObservers(observer => observer.TeamHealthChanged(health, order));
    }

    public IEnumerator DispatchEnemyAttack(BattleEnemy enemy, double toHealth)
    {
        yield return NotifyObservers(observer => observer.EnemyAttack(enemy));
        yield return NotifyTeamHealth(toHealth);
    }

    /// <summary>
    /// Averages the resistance of the standing heroes, weighted by their health. With 0.5 at 100
    /// health and 1 at 300, the factor is 350 / 400 = 0.875, so 80 damage becomes 70. If the total
    /// health is 0, the damage is returned as it is.
    /// </summary>
    private double AfterResistance(double damage)
    {
        var (weighted, total) = (0.0, 0.0);
        foreach (var hero in Battle.TeamHeroes)
        {
            if (hero.IsKOd) continue;
            weighted += hero.Resistance * hero.HealthPoints;
            total += hero.HealthPoints;
        }
        return total > 0 ? Math.Round(weighted / Math.Max(total, 1) * damage) : damage;
    }

    public bool ApplyGamerAttackData(GamerAttackData attack)
    {
        var enemy = attack.Enemy!;
        attack.StartingHP = enemy.CurrentHealthPoints;
        attack.Source?.SetTarget(enemy);
        Battle.POWHeroAttack(attack);
        // Reported before the health changes and with the full attack: 130 points against 100
        // health are written as -130, though health stops at 0.
        Battle.POWEnemyHealthChange(enemy, enemy.CurrentHealthPoints, -attack.AttackPoints, attack.Source, attack.Hero);
        enemy.CurrentHealthPoints = Math.Max(0, enemy.CurrentHealthPoints - attack.AttackPoints);
        return enemy.CurrentHealthPoints <= 0;
    }

    public IEnumerator KillEnemyRoutine(BattleEnemy targetEnemy, List<Routine>? waits, Dictionary<BattleEnemy, int>? sem)
    {
        if (waits is not null) yield return WaitForAll(waits);
        Battle.POWEnemyDeath(targetEnemy);
        yield return NotifyObservers(observer => observer.EnemyDeath(targetEnemy));
    }

    public void ExitRaidBoss() => StateMachine.Send("raidBossDied");
    public IEnumerator StartRaidBossDamage(double damage, GemType? gemType) { yield break; }
    public IEnumerator AnimateRaidBossDamage(double damage, int startingAttacks, double startingHP) { yield break; }
}
