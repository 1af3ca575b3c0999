/*
 * Gives trigger conditions a view of the skill and its battle, and tests whether the skill would
 * trigger without activating it. Most queries go straight to Battle or to members that the
 * subclass supplies. HeroExists and EnemyExists can also ask about another skill: they create a
 * probe, bind it to one candidate after another, and pass it through PassesOnInstance to
 * CanTrigger. IsEval is set during each evaluation, so a query that leads back to the same skill
 * ends there.
 */
using QV.Config;

namespace QV;

/// <summary>Answers the queries of triggers.</summary>
public abstract partial class AbstractSkill : ITriggeredSkill
{
    bool ITriggeredSkill.IsHeroSkill => this is BattleHeroSkill;
    float ITriggeredSkill.ChargePercent => ChargeForTriggers;
    float ITriggeredSkill.HealthPercent => HealthForTriggers;
    int ITriggeredSkill.LivingEnemyCount => Battle.CountLivingEnemies();
    string ITriggeredSkill.MissionId => Battle.Mission.MissionId;
    /// <summary>
    /// The helper counts as a leader here, unlike in TargetIsLeader.
    /// </summary>
    bool ITriggeredSkill.OwnerLeads => Battle.IsLeader(OwnerTarget) || Battle.IsHelper(OwnerTarget);
    bool ITriggeredSkill.TargetIsLeader => Battle.IsLeader(Target);
    bool ITriggeredSkill.TargetIsHelper => Battle.IsHelper(Target);
    /// <summary>
    /// Also true for a skill without a bound target, since Target then falls back to the owner.
    /// </summary>
    bool ITriggeredSkill.TargetIsOwner => Target == OwnerTarget;
    bool ITriggeredSkill.TargetCanActivate => Battle.CanActivate(Target);
    bool ITriggeredSkill.FindsTarget => FindsTarget;
    bool ITriggeredSkill.LaidEgg => LaidEgg;

    protected abstract float ChargeForTriggers { get; }
    protected abstract float HealthForTriggers { get; }
    protected abstract bool FindsTarget { get; }
    protected abstract bool LaidEgg { get; }

    /// <summary>Whether the event meets the triggers of the definition.</summary>
    protected abstract bool MeetsTriggers(SkillTriggerContext tc);

    protected abstract bool ReachesAnybody();
    protected abstract bool IsAbout(SkillTriggerType kind, SkillTriggerContext happening);

    /// <summary>Whether the event would activate the skill now.</summary>
    public bool CanTrigger(Battle battle, SkillTriggerContext tc)
    {
        // A trigger that asks about its own skill gets false here and doesn't recurse.
        if (IsEval) return false;
        IsEval = true;
        try
        {
            // A cooldown of 1 or more blocks the skill, and so does a running activation unless
            // MultiProc is set. The finally block clears IsEval on this early return too; if it
            // stayed set, the skill could not trigger again.
            if ((Activated && !MultiProc) || Cooldown >= 1) return false;
            // The skill is pushed so that formulas in its triggers are evaluated in its context.
            using (Formulas.Push(this)) return MeetsTriggers(tc);
        }
        finally { IsEval = false; }
    }

    /// <summary>Whether there is a hero of a type, of an affinity, or for whom another skill would trigger.</summary>
    public bool HeroExists(ISkillTrigger condition)
    {
        // Null if the condition names no skill; PassesOnInstance then accepts each hero, and only
        // type and affinity count.
        var probe = ProbeFor(condition);
        // SetHeroTarget doesn't set this flag, and without it the probe's Target would remain its
        // owner.
        if (probe is not null) probe.HasHeroTarget = true;
        return Battle.TeamHeroes.Exists(hero =>
        {
            if (hero.ProfileHero is null) return false;
            probe?.SetHeroTarget(hero);
            // All three tests must hold for the same hero. A Hero of 0 and AffinityID.Any leave
            // their test out, so a condition with neither and no skill is met by any hero with a
            // ProfileHero.
            return PassesOnInstance(probe)
                && (condition.Hero == 0 || hero.ConfigHero?.HeroTypeIdsSet.Contains(condition.Hero) == true)
                && (condition.Affinity == AffinityID.Any || hero.ConfigHero?.AffinityId == condition.Affinity);
        });
    }

    /// <summary>Whether there is such an enemy among the living ones of the current wave.</summary>
    public bool EnemyExists(ISkillTrigger condition)
    {
        var probe = ProbeFor(condition);
        if (probe is not null) probe.HasEnemyTarget = true;
        // Without a current wave the result is null, which the comparison with true at the end
        // turns into false.
        return Battle.CurrentWave?.Enemies.Exists(enemy =>
        {
            if (enemy.CurrentHealthPoints <= 0) return false;
            probe?.SetEnemyTarget(enemy);
            return PassesOnInstance(probe)
                && (condition.Hero == 0 || enemy.Enemy.HeroTypeIdsSet.Contains(condition.Hero))
                && (condition.Affinity == AffinityID.Any || enemy.AffinityId == condition.Affinity);
        }) == true;
    }

    /// <summary>
    /// The probe takes over this skill's power and lifetime, so formulas in its triggers see those
    /// numbers.
    /// </summary>
    private AbstractSkill? ProbeFor(ISkillTrigger condition) =>
        string.IsNullOrEmpty(condition.ForSkill) ? null : CreateProbe(condition.ForSkill, Power, LifeTurns);

    /// <summary>
    /// No probe means no condition, hence true. Choose uses the same test to filter the targets of
    /// new skills.
    /// </summary>
    private protected bool PassesOnInstance(AbstractSkill? probe) => probe?.CanTrigger(Battle, new(SkillTriggerType.OnInstance, Formulas)) ?? true;

    bool ITriggeredSkill.ReachesAnybody() => ReachesAnybody();

    bool ITriggeredSkill.IsAbout(SkillTriggerType kind, SkillTriggerContext happening) => IsAbout(kind, happening);

    /// <summary>
    /// Asks the skill to whose activation this one last reacted. If there was none, the answer is
    /// false.
    /// </summary>
    bool ITriggeredSkill.HeardOf(bool heroSkill, string? skillType, bool onTargetAlone) =>
        (heroSkill ? (AbstractSkill?)LastSkillTarget : LastEnemySkillTarget)?.EmitsActivationTrigger(this, skillType, onTargetAlone) == true;

    bool ITriggeredSkill.HasActive(SkillTriggerType kind, string name, bool fewer, int count, bool onTargetAlone)
    {
        // Passing null lifts the restriction to this skill's target.
        var target = onTargetAlone ? this : null;
        // Any kind other than the two named ones is treated as a question about hero skills.
        return kind switch
        {
            SkillTriggerType.IfStatus => Battle.ActiveStatus(name, fewer, count, target),
            SkillTriggerType.IfEnemySkill => Battle.ActiveEnemySkill(name, fewer, count, target),
            _ => Battle.ActiveHeroSkill(name, fewer, count, target),
        };
    }

    /// <summary>
    /// Null, not 0, if the battle has no match board, so callers can tell the two apart.
    /// </summary>
    int? ITriggeredSkill.CountGems(int rank, AffinityID affinity, string egg, bool ofThisSkill) =>
        Battle.MatchBoard?.CountGems(this, rank, affinity, egg, ofThisSkill);

    bool ITriggeredSkill.DidCollapse(int count, AffinityID affinity, int rank) => Battle.DidCollapse(count, affinity, rank);

    bool ITriggeredSkill.HasAnyToken(string? currency, List<string>? currencies) => Battle.HasAnyToken(currency, currencies);

    bool ITriggeredSkill.HasAnyCurrencies(List<string>? currencies, ComparisonType compare, double amount) =>
        Battle.HasAnyCurrencies(currencies, compare, amount);
}
