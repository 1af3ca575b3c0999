using QV.Config;

namespace QV;

/// <summary>
/// A skill in battle, as its triggers see it. "The target" is the hero or enemy that it is bound to, or else its owner.
/// </summary>
public interface ITriggeredSkill
{
    /// <summary>Skills of heroes and of enemies weigh some things differently.</summary>
    bool IsHeroSkill { get; }

    /// <summary>From 0 to 1.</summary>
    float ChargePercent { get; }

    int TurnCount { get; }

    /// <summary>From 0 to 1: of the whole team for a hero's skill, of its owner for an enemy's.</summary>
    float HealthPercent { get; }

    int LivingEnemyCount { get; }
    string MissionId { get; }

    /// <summary>Whether its owner leads the team, or helps it.</summary>
    bool OwnerLeads { get; }

    bool TargetIsLeader { get; }
    bool TargetIsHelper { get; }
    bool TargetIsOwner { get; }
    bool TargetCanActivate { get; }

    /// <summary>Whether there is an enemy that it can reach.</summary>
    bool FindsTarget { get; }

    /// <summary>The affinity itself, where it is put relative to the skill, its owner or its target.</summary>
    AffinityID GetSkillAffinity(AffinityID affinity);

    /// <summary>Whether there is somebody in the present wave, alive or not, and somebody in the team whom its filters let through.</summary>
    bool ReachesAnybody();

    bool HeroExists(ISkillTrigger trigger);
    bool EnemyExists(ISkillTrigger trigger);

    /// <summary>Whether as many of them are active as the count says; with <paramref name="fewer"/>, whether there are fewer.</summary>
    bool HasActive(SkillTriggerType kind, string name, bool fewer, int count, bool onTargetAlone);

    /// <summary>Null where there is no board.</summary>
    int? CountGems(int rank, AffinityID affinity, string egg, bool ofThisSkill);

    bool DidCollapse(int count, AffinityID affinity, int rank);
    bool HasAnyToken(string? currency, List<string>? currencies);
    bool HasAnyCurrencies(List<string>? currencies, ComparisonType compare, double amount);

    /// <summary>Whether somebody who is about to attack, appears or falls is of interest to it.</summary>
    bool IsAbout(SkillTriggerType kind, SkillTriggerContext happening);

    /// <summary>Whether the skill that laid the egg comes from the same skill as this one.</summary>
    bool LaidEgg { get; }

    /// <summary>Whether the skill that has just been used is of that type.</summary>
    bool HeardOf(bool heroSkill, string? skillType, bool onTargetAlone);
}
