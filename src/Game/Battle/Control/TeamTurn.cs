using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Runs the team's attack. First all attacks are planned with the enemies' predicted health, so that no hero attacks an enemy that
/// is already dead; then the steps are applied and shown one after another.
/// </summary>
internal sealed class TeamTurn(BattleController controller) : BattlePart(controller)
{
    /// <summary>Seconds between two steps.</summary>
    public const float AttackSpacing = 0.25f;

    /// <summary>Whether heroes are attacking. Skills that clear the wave don't end it then, since the last deaths are not shown yet.</summary>
    public bool IsAttacking { get; private set; }

    /// <summary>Shows one step. While it runs, the enemies that it hits do not die yet.</summary>
    /// <param name="sem">The number of attacks that are still playing, for each enemy.</param>
    public IEnumerator AttackEnemyRoutine(Dictionary<BattleEnemy, int> sem, List<GamerAttackData> data)
    {
        foreach (var attack in data) sem[attack.Enemy!] = sem.GetValueOrDefault(attack.Enemy!) + 1;
        try { yield return NotifyObservers(observer => observer.GamerMultiAttack(data)); }
        finally
        {
            foreach (var attack in data) sem[attack.Enemy!]--;
        }
    }

    public IEnumerator GamerAttackHandler()
    {
        yield return NotifyObservers(observer => observer.GamerAttackStart());
        yield return Skills.ResolveEnemySkills(EnemySkillTriggerType.AttackBegin);
        var triggered = Skills.TriggeredHeroSkills(SkillResolution.TriggerContext(SkillTriggerType.AttackBegin));
        yield return ResolveAttacks();
        triggered.AddRange(Skills.TriggeredHeroSkills(SkillResolution.TriggerContext(SkillTriggerType.AttackEnd)));
        yield return Skills.ResolveSkills(triggered, true);
        yield return Skills.ResolvePendingEnemySkills();
        while (Clock.Time < Controller.SoonestEnemyAttack) yield return null;
    }

    private IEnumerator ResolveAttacks()
    {
        var isRaid = GameMode == MissionParentType.RaidBoss;
        IsAttacking = true;
        var attack = isRaid ? Raid.ApplyRaidBossAttack(Battle.TurnAttackOrder, AttackSpacing) : ApplyGamerTeamAttack(Battle.TurnAttackOrder, AttackSpacing);
        try { yield return attack; }
        finally { IsAttacking = false; }
        if (!isRaid && ActiveStateName != BattlePhase.CollectDrops && Turns.IsWaveCleared) StateMachine.Send("collectDrops");
    }

    /// <param name="attackers">The attack order. Heroes are removed from it when their attack is planned.</param>
    private IEnumerator ApplyGamerTeamAttack(List<BattleTeamHero> attackers, float spacing)
    {
        yield return ResolveWillAttackSkills(attackers);
        // These skills may have killed enemies, which heroes must not attack any more.
        foreach (var enemy in Wave.Enemies) enemy.AttackHealthPoints = enemy.CurrentHealthPoints;
        var roster = Wave.Enemies.FindAll(static enemy => enemy.AttackHealthPoints > 0).InFocusOrder();
        foreach (var skill in Battle.GetActiveHeroSkills())
            foreach (var hero in attackers) skill.ApplyMultiStrike(hero);
        var steps = Attacks.PlanAttacks(attackers, roster);
        yield return HealTeam();

        var (sem, deadEnemies) = (new Dictionary<BattleEnemy, int>(), new HashSet<BattleEnemy>());
        var (attackWaits, deathWaits) = (new List<Routine>(), new List<Routine>());
        for (var i = 0; i < steps.Count; i++)
        {
            if (i > 0) yield return Wait.Seconds(spacing);
            var data = steps[i].Data;
            // Enemies that a skill has killed before must not die again.
            var standing = data.Select(static attack => attack.Enemy!).Where(static enemy => enemy.CurrentHealthPoints > 0).ToList();
            Attacks.ApplyGamerMultiAttackData(data);
            var struckDown = standing.FindAll(static enemy => enemy.CurrentHealthPoints <= 0);
            var shown = Launch(AttackEnemyRoutine(sem, data), attackWaits);
            yield return SkillTurns.AttackSkillResponse(data, deadEnemies, shown);
            foreach (var enemy in struckDown)
            {
                if (enemy.CurrentHealthPoints > 0 || !deadEnemies.Add(enemy)) continue;
                Launch(EnemyTurn.KillEnemyRoutine(enemy, null, sem), deathWaits);
                Battle.AddDefeatEnemy(enemy.Enemy);
            }
        }
        yield return WaitForAll(attackWaits);
        yield return EndTeamTurn();
        yield return WaitForAll(deathWaits);
        if (Turns.IsWaveCleared && !Endings.IsLastWave) StartRoutineFast(NotifyObservers(observer => observer.OpenPortal()));
        yield return NotifyObservers(observer => observer.GamerAttackEnd());
    }

    public IEnumerator EndTeamTurn()
    {
        Battle.ResetTurnStats();
        Battle.DecrementKO();
        yield return NotifyObservers(observer => observer.TeamHeroKO(null));
    }

    /// <summary>Triggers skills for the attackers before their targets are chosen.</summary>
    public IEnumerator ResolveWillAttackSkills(List<BattleTeamHero> attackers)
    {
        if (attackers.Count > 0)
        {
            var (heroSkills, enemySkills) = (new List<AbstractSkill>(), new List<AbstractSkill>());
            foreach (var hero in Battle.MissionHeroes)
            {
                if (hero.IsKOd || !attackers.Contains(hero)) continue;
                heroSkills.AddRange(Skills.TriggeredHeroSkills(SkillResolution.TriggerContext(SkillTriggerType.HeroWillAttack, vs: hero)));
                enemySkills.AddRange(Skills.TriggeredEnemySkills(SkillResolution.TriggerContext(EnemySkillTriggerType.HeroWillAttack, vs: hero)));
            }
            heroSkills.AddRange(Skills.TriggeredHeroSkills(SkillResolution.TriggerContext(SkillTriggerType.TeamWillAttack)));
            var charges = new List<Routine>();
            foreach (var skill in heroSkills) Launch(SkillTurns.NotifyTeamHeroSkillChargeChanged((BattleHeroSkill)skill), charges);
            yield return Skills.ResolveSkills(heroSkills, true);
            yield return Skills.ResolveEnemySkills(enemySkills, true);
            yield return WaitForAll(charges);
        }
        yield return Skills.ResolvePendingHeroSkills();
    }

    /// <summary>Applies the healing by hearts, before the attacks are shown.</summary>
    public IEnumerator HealTeam()
    {
        if (Battle.TurnTeamHealthPointsIncrease == 0) yield break;
        var increase = Scoring.TurnHealing;
        Battle.ApplyTeamHealthChange(increase, Battle.TurnHearts, null, null, null);
        Battle.TurnHearts.Clear();
        yield return EnemyTurn.NotifyTeamHealth(Battle.CurrentTeamHealthPoints);
        using var context = Formulas.Push(ExprOp.HEAL, increase);
        Battle.TurnTeamHealthPointsIncrease = 0;
        yield return Skills.ResolveHeroSkills(SkillTriggerType.PlayerHeal);
        yield return Skills.ResolveEnemySkills(EnemySkillTriggerType.PlayerHeal);
    }

    /// <summary>Fires the skills of heroes that the player has tapped.</summary>
    public IEnumerator GamerTapAttackHandler()
    {
        yield return Skills.ResolvePendingHeroSkills();
        var (reset, routines) = (new List<AbstractSkill>(), new List<Routine>());
        foreach (var hero in Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: false).ToList())
        {
            if (hero.ActiveSkill is not { Activated: true, EffectiveTurns: 0 } skill) continue;
            if (skill.Reset()) reset.Add(skill);
            Launch(SkillTurns.NotifyTeamHeroSkillChargeChanged(skill), routines);
        }
        yield return Skills.ResolveSkills(reset, true);
        yield return WaitForAll(routines);
    }
}
