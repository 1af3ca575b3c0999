/*
 * Runs the team's attack on a shared raid boss, from planning to the boss's death or the end of
 * the turn. ApplyRaidBossAttack plans the hits, starts the damage report, and plays healing and
 * attacks while the report is under way. It then waits for the report, since the boss's health in
 * Model decides what follows. If the boss is dead, ExitRaidBoss signals the state machine;
 * otherwise the team's turn ends normally. The health shown on the enemy is kept apart from the
 * health in Model until the replay aligns them.
 */
using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The attack on a boss that many players share. The server owns its health: each turn's damage is reported while the
/// attacks play, and the boss dies only when the response says so.
/// </summary>
internal sealed partial class RaidBattle(BattleController controller) : BattlePart(controller)
{
    /// <summary>The damage to the boss in this battle. Each response of the server replaces it.</summary>
    public double CurrentBattleDamage { get; set; }

    /// <summary>
    /// The wave must have the boss as its first enemy.
    /// </summary>
    private BattleEnemy RaidBossEnemy => Wave.Enemies[0];

    public void ExitRaidBoss()
    {
        // The victory is logged only for the player who struck last; an unknown striker never
        // matches. The state machine is told in either case.
        if (Model.RaidBoss is { } boss && boss.LastStrikeGamer?.GamerId is { } gamer && gamer == ProfileManager.Player?.BasicInfo?.GamerId)
            Analytics.Instance.RaidBossVictory(boss);
        StateMachine.Send("raidBossDied");
    }

    /// <summary>Reports damage and applies the response. Without a server, the boss is not shared.</summary>
    public IEnumerator StartRaidBossDamage(double damage, GemType? gemType)
    {
        // This method is no iterator, so the damage is added on the call itself, before the
        // returned routine runs.
        CurrentBattleDamage += damage;
        if (Controller.HasServer) return Reports.ReportRaidBossDamage(damage, gemType);
        if (Model.RaidBoss is { } boss)
        {
            boss.CurrentHealthAsDouble = Math.Max(boss.CurrentHealthAsDouble - damage, 0);
            boss.TotalAttacks++;
        }
        return RoutineUtil.Nothing();
    }

    public IEnumerator ApplyRaidBossAttack(List<BattleTeamHero> attackers, float spacing)
    {
        // These skills must finish before the plan, which computes the attack points.
        yield return TeamTurn.ResolveWillAttackSkills(attackers);
        var steps = PlanRaidBossAttacks(attackers);
        var attacks = steps.SelectMany(static step => step.Data).ToList();
        var damage = attacks.Sum(static attack => attack.AttackPoints);
        // Null if no attack has both a type and positive points; the report then carries no gem
        // type.
        var strongest = attacks.Where(static attack => attack is { AttackType: not null, AttackPoints: > 0 }).MaxBy(static attack => attack.AttackPoints);
        var boss = Model.RaidBoss!;
        // Read before the report starts, because the report changes both values and the replay
        // needs the earlier ones.
        var (startingAttacks, startingHP) = (boss.TotalAttacks, boss.CurrentHealthAsDouble);
        var report = StartRoutineFast(StartRaidBossDamage(damage, strongest?.AttackType))?.SuppressErrorReport();
        yield return TeamTurn.HealTeam();

        yield return ShowRaidBossAttacks(steps, spacing);
        // The health read below is only up to date once the report has ended.
        if (report is not null) yield return report;

        var replay = StartRoutineFast(AnimateRaidBossDamage(damage, startingAttacks, startingHP));
        var isBossDead = Model.RaidBoss!.CurrentHealthAsDouble <= 0;
        // The replay of other players' attacks is waited for only if the boss is dead or the move
        // clock is over. Otherwise it plays on while the turn continues.
        if (replay is not null && (isBossDead || Turns.IsMoveClockOver)) yield return replay;
        if (isBossDead)
        {
            Scene?.EnableSkipButton();
            yield return Controller.NotifyObserversSkippable(observer => observer.GamerAttackEnd());
            ExitRaidBoss();
            yield break;
        }
        yield return TeamTurn.EndTeamTurn();
        yield return NotifyObservers(observer => observer.GamerAttackEnd());
    }

    /// <summary>Plans the attacks. Their damage is applied immediately, and shown later.</summary>
    private List<BattleController.AttackSeq> PlanRaidBossAttacks(List<BattleTeamHero> attackers)
    {
        var steps = new List<BattleController.AttackSeq>();
        var boss = RaidBossEnemy;
        if (boss.CurrentHealthPoints <= 0) return steps;
        foreach (var hero in attackers)
        {
            var attack = Attacks.ComputeGamerAttackPoints(hero, boss);
            // Skills see at most the health that is left: 500 points against 200 health count as
            // 200. This must precede the application of the attack, which lowers that health.
            Attacks.TriggerDamageDealtSkills(attack, Math.Min(attack.AttackPoints, boss.CurrentHealthPoints), static member => member);
            Attacks.ApplyEnemyAttackEffects(attack, isAllEnemies: false, healing =>
            {
                // The healing is applied and queued within the call, so its step is shown before
                // the attack that caused it.
                Attacks.ApplyGamerAttackData(healing);
                steps.Add(new([healing]));
            });
            // The boss is kept at 1 health, so that the remaining heroes still attack it and the
            // response decides its death.
            if (Attacks.ApplyGamerAttackData(attack)) boss.CurrentHealthPoints = 1;
            steps.Add(new([attack]));
        }
        return steps;
    }

    private IEnumerator ShowRaidBossAttacks(List<BattleController.AttackSeq> steps, float spacing)
    {
        // All attack routines of the turn share this dictionary.
        var (sem, attackWaits) = (new Dictionary<BattleEnemy, int>(), new List<Routine>());
        for (var i = 0; i < steps.Count; i++)
        {
            if (i > 0) yield return Wait.Seconds(spacing);
            var shown = Launch(TeamTurn.AttackEnemyRoutine(sem, steps[i].Data), attackWaits);
            // The next attack waits for the skill responses to this one, but not for its
            // animation; those are awaited together at the end.
            yield return SkillTurns.AttackSkillResponse(steps[i].Data, null, shown);
        }
        yield return WaitForAll(attackWaits);
    }

    public IEnumerator RaidBossDeathHandler()
    {
        Scene?.EnableSkipButton();
        // The win is recorded before the skippable pause, and the death is shown only after the
        // observers have finished.
        Endings.EndGame(didWin: true);
        yield return Controller.SkippableWaitForSeconds(1);
        yield return NotifyObservers(observer => observer.GamerWin());
        Scene?.ShowRaidBossDeath();
    }
}
