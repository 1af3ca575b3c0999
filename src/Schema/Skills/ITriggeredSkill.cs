using QV.Config;

namespace QV;

/// <summary>A skill in battle, as needed by the trigger rules. Its target is the hero or enemy that it is bound to, otherwise its owner.</summary>
public interface ITriggeredSkill
{
    /// <summary>Some triggers work differently for hero skills and enemy skills.</summary>
    bool IsHeroSkill { get; }

    /// <summary>From 0 to 1.</summary>
    float ChargePercent { get; }

    int TurnCount { get; }

    /// <summary>From 0 to 1. For hero skills the health of the whole team, for enemy skills that of the owner.</summary>
    float HealthPercent { get; }

    int LivingEnemyCount { get; }
    string MissionId { get; }

    /// <summary>Whether the owner is the leader or the helper of the team.</summary>
    bool OwnerLeads { get; }

    bool TargetIsLeader { get; }
    bool TargetIsHelper { get; }
    bool TargetIsOwner { get; }
    bool TargetCanActivate { get; }

    /// <summary>Whether there is an enemy that the skill can target.</summary>
    bool FindsTarget { get; }

    /// <summary>Resolves affinities that are relative to the skill, its owner or its target.</summary>
    AffinityID GetSkillAffinity(AffinityID affinity);

    /// <summary>Whether the skill's filters match anybody in the current wave, alive or not, or anybody in the team.</summary>
    bool ReachesAnybody();

    bool HeroExists(ISkillTrigger trigger);
    bool EnemyExists(ISkillTrigger trigger);

    /// <summary>Whether at least <paramref name="count"/> of them are active; if <paramref name="fewer"/>, whether there are fewer.</summary>
    bool HasActive(SkillTriggerType kind, string name, bool fewer, int count, bool onTargetAlone);

    /// <summary>Returns null if there is no board.</summary>
    int? CountGems(int rank, AffinityID affinity, string egg, bool ofThisSkill);

    bool DidCollapse(int count, AffinityID affinity, int rank);
    bool HasAnyToken(string? currency, List<string>? currencies);
    bool HasAnyCurrencies(List<string>? currencies, ComparisonType compare, double amount);

    /// <summary>Whether the event's attacker, new or defeated participant is relevant for the trigger.</summary>
    bool IsAbout(SkillTriggerType kind, SkillTriggerContext happening);

    /// <summary>Whether the egg was laid by the same skill as this one.</summary>
    bool LaidEgg { get; }

    /// <summary>Whether the skill that was just used has that type.</summary>
    bool HeardOf(bool heroSkill, string? skillType, bool onTargetAlone);
}
