/*
 * Moves a skill between idle, active and ended as battle events and turn ends arrive. TryTrigger
 * is the entry for events: it ends an overdue activation, then calls Activate when the triggers
 * are met or React when the skill is already running. TurnEnd advances the counters and ends what
 * has run out. The remaining overrides answer questions about charge, targets and reach, reading
 * the same state that activation and charging write.
 */
using QV.Config;

namespace QV;

public sealed partial class BattleHeroSkill
{
    protected override float ChargeForTriggers => ChargePercent;
    protected override float HealthForTriggers => (float)Battle.CurrentTeamHealthPercent;
    protected override bool FindsTarget => FindTarget(Battle) is not null;
    protected override bool LaidEgg => LastSkillTarget?.GetRoot() == GetRoot();

    protected override bool MeetsTriggers(SkillTriggerContext tc) => Skill.Evaluate(this, tc);

    /// <summary>Activates the skill if its triggers are met. An active skill may react, which doesn't count as an activation.</summary>
    /// <returns>Whether it was activated or has expired.</returns>
    public override bool TryTrigger(SkillTriggerContext tc)
    {
        // These checks come before the expiry below, so a skill that is cooling down or whose
        // parent is inactive isn't ended here either. The exclusivity check skips an active skill,
        // which would otherwise be barred from reacting.
        if (ActivationResponse || Cooldown > 0 || Parent is { Activated: false } || (Skill.Exclusive && !Activated && Battle.ExclusiveTypes(this)))
            return false;
        var hasEnded = false;
        if (Activated)
        {
            CleanUpGems();
            // The limit is looser than in TurnEnd: with EffectiveTurns 2, TurnEnd resets at
            // ActiveTurns 2, this line only at 3.
            if (ActiveTurns > EffectiveTurns && !PersistForGems()) hasEnded = Reset();
        }
        // Refuses an event that arrives while this skill is still handling another one, which
        // would otherwise recurse. The finally block lifts the lock even if a formula throws.
        if (IsEval) return false;
        // Callers that iterate over a copy of a list may still offer events to a skill that has ended.
        if (_isKilled) return hasEnded;
        IsEval = true;
        try
        {
            // The three contexts stay pushed until the method returns, so formulas read in
            // Activate and React see them as well as the triggers do.
            using var vs = Formulas.Push(tc.Vs);
            using var self = Formulas.Push(this);
            using var happening = Formulas.Push(tc);
            if ((!Activated || MultiProc) && MeetsTriggers(tc))
            {
                Activate(tc);
                return true;
            }
            // An active MultiProc skill whose triggers aren't met reacts only if it is its owner's
            // ActiveSkill.
            if (!Activated || (MultiProc && Owner.ActiveSkill != this)) return hasEnded;
            React(tc);
            return false;
        }
        finally { IsEval = false; }
    }

    private void Activate(SkillTriggerContext tc)
    {
        // Reported before the charge is cleared, so a listener can still read the charge that is
        // being spent.
        Battle.POWPlayerSkillActivation(this);
        BeginActivation();
        _currentCharge = 0;
        (VsTarget, LastDamage) = (tc.Vs, tc.LastDamage);
        // Only these events overwrite the remembered values; others leave the earlier ones.
        // LastGemCount later scales the damage effects that count gems.
        switch ((SkillTriggerType)tc.SkillEvent)
        {
            case SkillTriggerType.Match: LastGemCount = tc.LastGemCount; break;
            case SkillTriggerType.HeroDamageDealt or SkillTriggerType.TeamDamageDealt: LastAttack = tc.Value; break;
        }
        AddProxyEvent(ConfigConstants.Activate);
        AddConsumableActivations();
    }

    private void React(SkillTriggerContext tc)
    {
        switch ((SkillTriggerType)tc.SkillEvent)
        {
            case SkillTriggerType.TurnEnd when ResetsOnWaveClear && tc.Value == 1:
                Reset();
                break;
            case SkillTriggerType.HeroWillAttack:
                AddProxyEvent(ConfigConstants.HeroAttack);
                break;
            // Activation has already queued the consumable effects, so a turn that begins with
            // ActivatedThisTurn set must not queue them twice.
            case SkillTriggerType.TurnBegin when !ActivatedThisTurn:
                AddProxyEvent(ConfigConstants.TurnBegin);
                AddConsumableActivations();
                break;
        }
    }

    /// <summary>Offers an attack on the team to the skill.</summary>
    public bool DamageReceived(Battle battle, BattleEnemy enemy) => TryTrigger(new(SkillTriggerType.PlayerDamaged, Formulas)
    {
        Value = enemy.AttackPoints, LastDamage = enemy.AttackPoints, Affinity = enemy.Enemy.AffinityId, EventName = "",
    });

    public override bool RespondsToEventTrigger(string eventname, out float value)
    {
        // The first matching trigger decides. A value of 0 can also come from a match, so callers
        // need the returned flag to tell.
        var trigger = Skill.SkillTriggers!.Find(trigger => trigger.Type == SkillTriggerType.OnEvent && trigger.Condition == eventname);
        value = (float)(trigger?.Value ?? 0);
        return trigger is not null;
    }

    public override bool EmitsActivationTrigger(AbstractSkill triggeringSkill, string? skillType, bool limitToTarget)
    {
        if (skillType is null || !Skill.Types.Contains(skillType)) return false;
        if (!limitToTarget) return true;
        // An enemy target takes precedence over a hero target. Without a hero target of its own,
        // this skill is compared by its owner.
        if (triggeringSkill.HasEnemyTarget) return triggeringSkill.EnemyTarget == EnemyTarget;
        return triggeringSkill.HasHeroTarget && triggeringSkill.HeroTarget == (HeroTarget ?? Owner);
    }

    public override bool TurnEnd()
    {
        // TryTrigger refuses while this is above 0, so a cooldown of 2 blocks the skill until this
        // method has run twice.
        Cooldown--;
        var hasEnded = HasEnemyTarget && EnemyTarget is { CurrentHealthPoints: <= 0 } && Dispel();
        _chargeIncrease = 0;
        TurnCount++;
        ActivatedThisTurn = false;
        if (Activated)
        {
            CleanUpGems();
            // Reset runs only if the turns are used up and no gems keep the skill alive. It stands
            // before hasEnded so that an earlier dispel can't skip it.
            return (ActiveTurns >= EffectiveTurns && !PersistForGems() && Reset()) || hasEnded;
        }
        if (TurnCount >= LifeTurns) Kill();
        return hasEnded;
    }

    /// <summary>
    /// A dead enemy has no health left and would fail the usual check, hence evenIfDead for
    /// EnemyDeath.
    /// </summary>
    protected override bool IsAbout(SkillTriggerType kind, SkillTriggerContext happening) => kind switch
    {
        SkillTriggerType.HeroWillAttack => happening.Vs == (HasHeroTarget ? HeroTarget : Owner),
        SkillTriggerType.EnemyBirth => CanTargetEnemy(happening.Vs as BattleEnemy, evenIfDead: false),
        SkillTriggerType.EnemyDeath => CanTargetEnemy(happening.Vs as BattleEnemy, evenIfDead: true),
        _ => false,
    };

    protected override bool ReachesAnybody()
    {
        // Without a battle or wave the comparison yields null, which counts as no enemy found.
        if ((Skill.ApplyEnemyAffinitySet.Count > 0 || Skill.ApplyEnemyTypeSet.Count > 0) && Battle?.CurrentWave?.Enemies.Exists(PassesFilters) != true)
            return false;
        var (affinities, types) = (ApplyHeroAffinitySet, ApplyHeroTypeSet);
        // One hero must satisfy both filters; two heroes that satisfy one each don't count. An
        // empty set passes everyone, but a hero without a ConfigHero fails once any filter is set.
        return (affinities.Count == 0 && types.Count == 0) || Battle?.TeamHeroes.Exists(hero =>
            hero.ConfigHero is { } kind && (affinities.Count == 0 || affinities.Contains(kind.AffinityId))
            && (types.Count == 0 || types.Overlaps(kind.HeroTypeIdsSet))) == true;
    }
}
