/*
 * Runs an enemy skill through its life of waiting, activation and expiry. TryTrigger receives
 * events: an idle skill whose triggers are met goes to Activate, while an active one without
 * MultiProc only reacts. TurnEnd advances the counters, then kills an idle skill that is too old
 * or resets an active one whose time is up. Both rely on TurnCount and ActiveTurns, and both let
 * PersistForGems postpone the end. The remaining methods answer questions from events and other
 * skills.
 */
using QV.Config;

namespace QV;

public sealed partial class BattleEnemySkill
{
    /// <summary>
    /// Conditions on charge see 0 for every enemy skill.
    /// </summary>
    protected override float ChargeForTriggers => 0;
    protected override float HealthForTriggers => (float)Owner.PercentHealth;
    protected override bool FindsTarget => true;
    protected override bool LaidEgg => LastEnemySkillTarget?.GetRoot() == GetRoot();

    protected override bool MeetsTriggers(SkillTriggerContext tc) => Skill.Evaluate(this, tc);

    /// <summary>Activates the skill if its triggers are met. An active skill may react, which doesn't count as an activation.</summary>
    /// <returns>Whether it was activated, or has ended with the wave.</returns>
    public override bool TryTrigger(SkillTriggerContext tc)
    {
        // A child can't trigger while its parent is idle; a skill without a parent passes that
        // test. ActivationResponse keeps out further events until the controller has resolved the
        // last activation.
        if (NeedsKill || ActivationResponse || Cooldown > 0 || IsEval || Parent is { Activated: false }
            || (Skill.Exclusive && !Activated && Battle.ExclusiveTypes(this))) return false;
        IsEval = true;
        try
        {
            using var vs = Formulas.Push(tc.Vs);
            using var self = Formulas.Push(this);
            using var happening = Formulas.Push(tc);
            if (Activated)
            {
                CleanUpGems();
                // The limit is one turn later than in TurnEnd: with 3 EffectiveTurns, TurnEnd
                // resets at 3 active turns, this line only at 4.
                if (ActiveTurns > EffectiveTurns && !PersistForGems()) Reset();
                // Instances have ended now.
                if (NeedsKill) return false;
            }
            // A MultiProc skill skips the reactions and is tested against its triggers again, so
            // it can activate anew while active.
            if (Activated && !MultiProc) return React(tc);
            if (!MeetsTriggers(tc)) return false;
            Activate(tc);
            return true;
        }
        finally { IsEval = false; }
    }

    /// <summary>
    /// VsTarget is kept because effects with VsTrigger later bind their new skills to the hero or
    /// enemy of this event.
    /// </summary>
    private void Activate(SkillTriggerContext tc)
    {
        Battle.POWEnemySkillActivation(this);
        BeginActivation();
        (VsTarget, LastDamage) = (tc.Vs, tc.LastDamage);
        // Other events leave the last gem count as it was.
        if (tc.SkillEvent == (int)EnemySkillTriggerType.Match) LastGemCount = tc.LastGemCount;
        AddProxyEvent(ConfigConstants.Activate);
        AddConsumableActivations();
    }

    private bool React(SkillTriggerContext tc)
    {
        switch ((EnemySkillTriggerType)tc.SkillEvent)
        {
            // In the turn of activation this is skipped, because Activate has already added the
            // consumable activations.
            case EnemySkillTriggerType.PlayerTurnBegin when !ActivatedThisTurn:
                AddProxyEvent(ConfigConstants.TurnBegin);
                AddConsumableActivations();
                break;
            case EnemySkillTriggerType.SelfAttack:
                AddProxyEvent(ConfigConstants.EnemyAttack);
                break;
            case EnemySkillTriggerType.SelfDeath:
                AddProxyEvent(ConfigConstants.Death);
                break;
            // The one reaction whose result can be true. A TurnEnd event with another value does
            // nothing here.
            case EnemySkillTriggerType.TurnEnd when tc.Value == 1:
                return Reset();
        }
        return false;
    }

    public override bool RespondsToEventTrigger(string eventname, out float value)
    {
        var trigger = Skill.SkillTriggers!.Find(trigger => trigger.Type == EnemySkillTriggerType.OnEvent && trigger.Condition == eventname);
        // The value is 0 both for a missing trigger and for one without weight, so callers have to
        // look at the returned bool.
        value = (float)(trigger?.Value ?? 0);
        return trigger is not null;
    }

    public override bool EmitsActivationTrigger(AbstractSkill triggeringSkill, string? skillType, bool limitToTarget)
    {
        if (skillType is null || !Skill.Types.Contains(skillType)) return false;
        if (!limitToTarget) return true;
        // A triggering skill bound to an enemy is compared with the enemy this skill is bound to,
        // or else with its owner.
        if (triggeringSkill.HasEnemyTarget) return triggeringSkill.EnemyTarget == (HasEnemyTarget && EnemyTarget is not null ? EnemyTarget : Owner);
        return triggeringSkill.HasHeroTarget && triggeringSkill.HeroTarget == HeroTarget;
    }

    public override bool TurnEnd()
    {
        // This can fall below 0, which the checks in TryTrigger and CanTrigger treat like 0.
        Cooldown--;
        if (NeedsKill) return false;
        List<SkillEffect>? looks = null;
        // Gathered before TurnCount advances, so that the loop further down can tell which looks
        // have ceased to be active with this turn.
        foreach (var effect in BattleSkillEffects)
            if (effect.Type == SkillEffectType.LoadEnemyHeroAsset) (looks ??= []).Add(effect);
        TurnCount++;
        ActivatedThisTurn = false;
        if (!Activated)
        {
            // TurnCount has already advanced: with LifeTurns of 3, an idle skill is killed when
            // the count reaches 3.
            if (TurnCount >= LifeTurns) Kill();
            return false;
        }
        CleanUpGems();
        foreach (var effect in looks ?? [])
        {
            if (SkillEffectActive(effect)) continue;
            // An effect without an asset restores the enemy's own appearance.
            AddBattleActivation(new(SkillEffect.GetSkillEffect(SkillEffectType.LoadEnemyHeroAsset), this));
            AddProxyEvent(ConfigConstants.UnloadSkeleton);
        }
        // Activated at turn 2 with 3 EffectiveTurns, the skill is reset when TurnCount reaches 5,
        // unless gems keep it.
        if (ActiveTurns >= EffectiveTurns && !PersistForGems()) return Reset();
        AddProxyEvent(ConfigConstants.TurnEnd);
        return false;
    }

    /// <summary>
    /// Tells whether an event concerns this skill. An unbound skill cares about any attacking hero.
    /// An instance also follows birth and death of its target, and the null check keeps an event
    /// without Vs from matching a missing target. For EnemyDeath the owner must be alive or the
    /// skill detached, and a Vs that isn't an enemy becomes null and is refused.
    /// </summary>
    protected override bool IsAbout(SkillTriggerType kind, SkillTriggerContext happening) => (EnemySkillTriggerType)kind switch
    {
        EnemySkillTriggerType.HeroWillAttack => !HasHeroTarget || happening.Vs == HeroTarget,
        EnemySkillTriggerType.SelfBirth or EnemySkillTriggerType.SelfDeath =>
            happening.Vs == Owner || (IsInstance && happening.Vs is not null && happening.Vs == EnemyTarget),
        EnemySkillTriggerType.EnemyDeath => (Owner.CurrentHealthPoints > 0 || IsDetached) && CanTargetComrade(happening.Vs as BattleEnemy),
        _ => false,
    };

    /// <summary>The filters of enemy skills are checked when their targets are set.</summary>
    protected override bool ReachesAnybody() => true;
}
