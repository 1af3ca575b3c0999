/*
 * Decides whether one skill goes off on one battle event by testing its list of triggers. Hold is
 * the entry: it sends the triggers through Holds, or through HoldsInMission for the Mission
 * triggers of enemy skills, and rolls chances in a second pass. Holds answers state checks from
 * the ITriggeredSkill; the remaining kinds must match the number of the event and then pass
 * Matters, which looks at the event's data. No state is kept here between calls, but a roll draws
 * from the shared random generator.
 */
using QV.Config;
using static QV.Config.SkillTriggerType;

namespace QV;

/// <summary>
/// Determines whether a skill is triggered, which requires all its triggers. Some triggers check the state of the
/// battle, all others wait for an event. This runs for every skill on every event, so it stops at the first false one
/// and checks random chances last.
/// </summary>
internal static class TriggerRules
{
    /// <summary>Events that are only named in the enum for enemies.</summary>
    private const SkillTriggerType SelfDeath = (SkillTriggerType)EnemySkillTriggerType.SelfDeath,
        SelfDamaged = (SkillTriggerType)EnemySkillTriggerType.SelfDamaged;

    public static bool Hold<T>(Data data, string id, List<T> triggers, ITriggeredSkill skill, SkillTriggerContext happening) where T : ISkillTrigger
    {
        // Random triggers pass this loop without a roll, since Holds returns true for them. An
        // empty list passes both loops, so a skill without triggers holds on every event.
        foreach (var trigger in triggers)
        {
            var holds = trigger.Kind == SkillTriggerType.Mission && !skill.IsHeroSkill
                ? HoldsInMission(trigger, triggers, happening)
                : Holds(trigger, skill, happening);
            if (!holds) return false;
        }
        // Rolls only when nothing else can fail, so a skill that is already ruled out draws no
        // number. Several Random triggers roll separately: two chances of 0.5 hold together about
        // a quarter of the time.
        foreach (var trigger in triggers)
            if (trigger.Kind == SkillTriggerType.Random && !IsLucky(data, id, trigger.ExThreshold)) return false;
        return true;
    }

    /// <summary>
    /// For enemy skills, the trigger waits for the start of the mission. Beside another event it only assigns the skill to
    /// its mission, and the skill waits for that event.
    /// </summary>
    private static bool HoldsInMission<T>(T trigger, List<T> triggers, SkillTriggerContext happening) where T : ISkillTrigger
    {
        // The list contains the Mission trigger itself, so the mission event passes too. With
        // Mission and EnemyDeath both events pass here, but on the mission event the EnemyDeath
        // trigger fails in Holds, so the skill waits for the death.
        foreach (var other in triggers)
            if ((int)other.Kind == happening.SkillEvent) return true;
        return trigger.OnInstance && happening.SkillEvent == (int)OnInstance;
    }

    private static bool IsLucky(Data data, string id, float chance)
    {
        // The roll is at least 0 and below 1, so a chance of 1 always succeeds and a negative one
        // never does.
        var roll = data.SharedExpressionContext.Random.NextSingle();
        data.Context.Info($"{id}/Random roll {roll} vs {chance} = {roll <= chance}");
        return roll <= chance;
    }

    private static bool Holds(ISkillTrigger trigger, ITriggeredSkill skill, SkillTriggerContext happening)
    {
        var threshold = trigger.ExThreshold;
        switch (trigger.Kind)
        {
            case UI or Always or SkillTriggerType.Random: return true;
            case ChargePercentGreaterEqual: return skill.ChargePercent >= (float)threshold;
            case TurnCountGreaterEqual: return skill.TurnCount >= (float)threshold;
            case TurnCountLess: return skill.TurnCount < (float)threshold;
            case HealthPercentLess: return skill.HealthPercent < (float)threshold;
            case EnemyCountGreaterEqual: return skill.LivingEnemyCount >= (float)threshold;
            case EnemyCountLess: return skill.LivingEnemyCount < (float)threshold;
            case Leadership: return skill.OwnerLeads;
            case SkillTriggerType.Mission: return skill.MissionId == trigger.Mission;
            case HeroExists: return trigger.IsInverted(skill.HeroExists(trigger));
            case EnemyExists: return trigger.IsInverted(skill.EnemyExists(trigger));
            case IfStatus: return IsActive(trigger.Condition);
            case IfEnemySkill or IfHeroSkill: return IsActive(trigger.Skill);
            case GemCount:
                // Without a board the count is null, and the trigger fails whatever the
                // comparison, even for "less than 3".
                return skill.CountGems((int)trigger.Value, skill.GetSkillAffinity(trigger.Affinity), trigger.Condition ?? "", trigger.LimitToTarget) is { } gems
                    && threshold.CompareFrom(trigger.Compare, gems);
            // Fails with fewer than two operands; those after the second are ignored.
            case OnCompare: return trigger.ExOperands is [var one, var other, ..] && Compare(one.Evaluated, trigger.Compare, other.Evaluated);
            case IsLeader: return trigger.IsInverted(skill.TargetIsLeader);
            case IsHelper: return trigger.IsInverted(skill.TargetIsHelper);
            case IsOwner: return trigger.IsInverted(skill.TargetIsOwner);
            case CanActivate: return trigger.IsInverted(skill.TargetCanActivate);
            case DidCollapse: return skill.DidCollapse((int)threshold, skill.GetSkillAffinity(trigger.Affinity), (int)trigger.Value);
            case CurrencyToken: return trigger.IsInverted(skill.HasAnyToken(trigger.Currency, trigger.Currencies));
            case CurrenciesBalance:
                var isRich = skill.HasAnyCurrencies(trigger.Currencies, trigger.Compare, trigger.Value);
                // Only hero skills can invert this check; for enemy skills the plain result
                // counts.
                return skill.IsHeroSkill ? trigger.IsInverted(isRich) : isRich;
            default:
                // The OnInstance event can stand in for the trigger's own event if the trigger
                // allows it. Matters still goes by the trigger's kind, so the data of that event
                // must fit as well.
                return (happening.SkillEvent == (int)trigger.Kind || (happening.SkillEvent == (int)OnInstance && trigger.OnInstance))
                    && Matters(trigger, skill, happening);
        }

        // A missing name fails before IsInverted is applied, so inversion can't turn it into a
        // success.
        bool IsActive(string? name) =>
            !string.IsNullOrEmpty(name)
                && trigger.IsInverted(skill.HasActive(trigger.Kind, name, trigger.ConditionIsNegative, (int)threshold, trigger.LimitToTarget));
    }

    /// <summary>Whether the trigger waits for this event.</summary>
    private static bool Matters(ISkillTrigger trigger, ITriggeredSkill skill, SkillTriggerContext happening)
    {
        double threshold = trigger.ExThreshold;
        switch (trigger.Kind)
        {
            // With a Value of 0 a tap is enough; any other value also needs an enemy to target.
            case HeroTap: return trigger.Value == 0 || skill.FindsTarget;
            case Match:
                var affinity = skill.GetSkillAffinity(trigger.Affinity);
                // An event without a gem count skips the minimum. With a Value of 4, counts of 4
                // and 0 pass and 3 fails.
                return (affinity == AffinityID.Any || affinity == happening.Affinity)
                    && (happening.LastGemCount == 0 || happening.LastGemCount >= (int)trigger.Value);
            case HeroWillAttack or EnemyBirth or EnemyDeath or SelfDeath: return skill.IsAbout(trigger.Kind, happening);
            case EggHatch:
                // With eq the egg must come from this same skill, with ne from another; other
                // comparisons accept both.
                return happening.EventName == trigger.Condition && happening.Value == trigger.Value
                    && trigger.Compare switch { ComparisonType.eq => skill.LaidEgg, ComparisonType.ne => !skill.LaidEgg, _ => true };
            case HeroSkill or HeroSkillActivated: return skill.HeardOf(heroSkill: true, trigger.Skill, trigger.LimitToTarget);
            case SkillTriggerType.EnemySkill or EnemySkillActivated: return skill.HeardOf(heroSkill: false, trigger.Skill, trigger.LimitToTarget);
            case PlayerHeal: return Least() >= 0;
            case PlayerDamaged: return Least() >= 0 && happening.LastDamage > threshold;
            case EnemyDamaged or SelfDamaged: return threshold >= 0 && happening.LastDamage > threshold;
            // An event without a name or a trigger without phases never matches.
            case OnPhase or EndPhase: return happening.EventName is { } phase && trigger.Phases?.Contains(phase) == true;
            case CurrencySpent: return happening.CurrencyId == trigger.Currency;
            default: return true;
        }

        // Rounding lets hero thresholds slightly below 0 pass the tests for at least 0: -0.4
        // becomes 0, while for an enemy skill it stays negative. PlayerDamaged still compares the
        // damage with the unrounded threshold.
        double Least() => skill.IsHeroSkill ? Math.Round(threshold) : threshold;
    }

    private static bool Compare(double one, ComparisonType compare, double other) => compare switch
    {
        ComparisonType.eq => one == other,
        ComparisonType.ne => one != other,
        ComparisonType.lt => one < other,
        ComparisonType.lte => one <= other,
        ComparisonType.gt => one > other,
        ComparisonType.gte => one >= other,
        _ => true,
    };
}
