using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Triggers skills by the flow of turns: changes of phase, ends of turns, attacks, and hatching eggs.</summary>
internal sealed partial class SkillTurns(BattleController controller) : BattlePart(controller)
{
    /// <summary>The last state of the turn machine that was offered to skills.</summary>
    private string _lastPhase = BattlePhase.Idle;

    /// <summary>Runs the initial effects of skills. Other skills don't react to them, and views are not notified.</summary>
    public IEnumerator InitializeSkills(List<AbstractSkill> skills)
    {
        foreach (var skill in skills)
        {
            using var context = Formulas.Push(skill);
            var table = skill is BattleHeroSkill ? Controller.HeroSkills : Controller.EnemySkills;
            foreach (var mechanic in skill.GetBattleActivations())
                if (table.ResolveEffect(Controller, mechanic.Source, mechanic.Effect, []) is { } steps) yield return steps;
            skill.ClearBattleActivations();
            yield return skill.DrainMechanicWaits();
        }
    }

    /// <summary>Triggers skills for the end of the last phase and the start of the current one. Runs before the routine of each state.</summary>
    public IEnumerator TransitionPhase()
    {
        if (!ConfigManager.Data.Settings.EnableSkillPhaseResolution) yield break;
        var (endPhase, toPhase) = (_lastPhase, ActiveStateName);
        if (toPhase == endPhase) yield break;
        _lastPhase = toPhase;
        if (endPhase != BattlePhase.Idle) yield return OfferPhase(SkillTriggerType.EndPhase, endPhase);
        yield return OfferPhase(SkillTriggerType.OnPhase, toPhase);
    }

    private IEnumerator OfferPhase(SkillTriggerType trigger, string phase)
    {
        var context = new SkillTriggerContext(trigger, Formulas) { EventName = phase };
        yield return Skills.ResolveSkills(Skills.TriggeredHeroSkills(context), true);
        yield return Skills.ResolveEnemySkills(Skills.TriggeredEnemySkills(context), true);
    }

    /// <summary>Advances the durations of the player's skills, at the end of a turn and when a wave is cleared.</summary>
    public IEnumerator EndSkills()
    {
        var turnEnd = SkillResolution.TriggerContext(SkillTriggerType.TurnEnd, value: ActiveStateName == BattlePhase.CollectDrops ? 1 : 0);
        yield return Skills.ResolveSkills(Skills.TriggeredHeroSkills(turnEnd), true);

        // Gambits are updated with the team.
        var ended = Skills.EachSkill(static (_, skill) => skill.TurnEnd() && !skill.IsMissionSkill, [.. Battle.MissionHeroes, .. Battle.TeamGambits]);
        var routines = new List<Routine>();
        foreach (var skill in ended) Launch(NotifyTeamHeroSkillChargeChanged((BattleHeroSkill)skill), routines);
        Launch(Skills.ResolveSkills(ended, true), routines);
        yield return WaitForAll(routines);

        yield return Skills.ResolveEnemySkills(
            Skills.EachEnemySkill(
                static (_, skill) => skill is { HasEnemyTarget: true, EnemyTarget.CurrentHealthPoints: <= 0 } && skill.Dispel(), null, allowDead: false),
            true);
        foreach (var skill in Battle.MissionProxyEnemy.Skills.FindAll(static skill => skill.NeedsKill))
        {
            BattleView.Live()?.CleanUpEnemySkillView((BattleEnemySkill)skill);
            Battle.MissionProxyEnemy.RemoveSkillInstance(skill);
        }
        if (Turns.IsTeamDead) yield break;
        foreach (var enemy in Battle.CurrentWave?.Enemies ?? []) enemy.DiedThisTurn = false;
    }

    /// <summary>Advances the durations of the enemies' skills.</summary>
    public IEnumerator EndEnemySkills()
    {
        yield return Skills.ResolveEnemySkills(Skills.TriggeredEnemySkills(SkillResolution.TriggerContext(EnemySkillTriggerType.TurnEnd)), true);
        if (Turns.IsTeamDead) yield break;
        var ended = new List<AbstractSkill>();
        var living = Battle.CurrentWave?.Enemies.Where(static enemy => enemy.CurrentHealthPoints > 0) ?? [];
        foreach (var enemy in (BattleEnemy[])[.. living, Battle.MissionProxyEnemy])
            foreach (var skill in enemy.GetAllSkills())
                if (skill.TurnEnd()) ended.Add(skill);
        yield return Skills.ResolveEnemySkills(ended, true);
    }

    public IEnumerator EndEnemySkillsHandler() => EndEnemySkills();

    /// <summary>Triggers skills for the hits of one attack. All hits are offered before the first reaction is resolved.</summary>
    /// <param name="deads">Dead enemies, whose damage triggers no skills, or null.</param>
    /// <param name="shown">Shows the attack. Enemies react when it has ended. Null if there is nothing to wait for.</param>
    public IEnumerator AttackSkillResponse(List<GamerAttackData> data, IReadOnlySet<BattleEnemy>? deads, Routine? shown = null)
    {
        var (enemyAnswers, heroAnswers) = (new List<AbstractSkill>(), new List<AbstractSkill>());
        foreach (var attack in data)
        {
            var (hero, enemy, damage) = (attack.Hero, attack.Enemy!, attack.AttackPoints);
            var wasDead = enemy.CurrentHealthPoints <= 0;
            if (deads?.Contains(enemy) != true)
            {
                var damaged = SkillResolution.TriggerContext(SkillTriggerType.EnemyDamaged, vs: enemy, lastDamage: damage);
                var attacked = SkillResolution.TriggerContext(SkillTriggerType.HeroDidAttack, vs: hero, lastDamage: damage);
                var selfDamaged = SkillResolution.TriggerContext(EnemySkillTriggerType.SelfDamaged, vs: hero, lastDamage: damage);
                enemyAnswers.AddRange(Skills.TriggeredEnemySkills(damaged));
                heroAnswers.AddRange(Skills.EachSkillByPriority((_, skill) => skill.Owner == hero && skill.TryTrigger(attacked)));
                heroAnswers.AddRange(Skills.EachSkillByPriority((_, skill) =>
                    (!skill.HasEnemyTarget || skill.EnemyTarget == enemy) && skill.TryTrigger(damaged)));
                enemyAnswers.AddRange(Skills.EachEnemySkillByPriority(
                    (_, skill) => (skill.HeroTarget == hero && skill.TryTrigger(attacked))
                        || (skill.EnemyTarget == enemy && skill.TryTrigger(selfDamaged)),
                    allowDead: false));
            }
            if (!wasDead) continue;
            var death = SkillResolution.TriggerContext(SkillTriggerType.EnemyDeath, vs: enemy);
            heroAnswers.AddRange(Skills.EachSkillByPriority((_, skill) =>
            {
                skill.SetKilled(enemy);
                return skill.TryTrigger(death);
            }));
        }
        // Players should see the hit before the enemy's reaction.
        if (enemyAnswers.Count > 0 && shown is not null) yield return shown.Outcome;
        yield return Skills.ResolveEnemySkills(enemyAnswers, true);
        yield return Skills.ResolveSkills(heroAnswers, true);
    }

    /// <summary>Offers an event to all skills, those of enemies first.</summary>
    public IEnumerator RetriggerSkillEvent(SkillTriggerContext ctx)
    {
        yield return Skills.ResolveEnemySkills(Skills.TriggeredEnemySkills(ctx), true);
        yield return Skills.ResolveSkills(Skills.TriggeredHeroSkills(ctx), true);
    }

    /// <param name="eventname">The name of the egg.</param>
    /// <param name="gemmatched">Whether the egg's gem was matched. Otherwise the egg has expired.</param>
    /// <param name="source">The skill that created it, or null.</param>
    public IEnumerator HatchEgg(string eventname, bool gemmatched, AbstractSkill? source)
    {
        var hatched = new SkillTriggerContext(SkillTriggerType.EggHatch, Formulas) { Value = gemmatched ? 1 : 0, EventName = eventname };
        yield return Skills.ResolveEnemySkills(Skills.EachEnemySkillByPriority((_, skill) => Reacts(skill), allowDead: false), true);
        yield return Skills.ResolveSkills(Skills.EachSkillByPriority((_, skill) => Reacts(skill)), true);

        bool Reacts(AbstractSkill skill)
        {
            if (source is BattleEnemySkill enemySkill) skill.SetTargetEnemySkill(enemySkill);
            else if (source is BattleHeroSkill heroSkill) skill.SetTargetHeroSkill(heroSkill);
            return skill.TryTrigger(hatched);
        }
    }
}
