using QV.Config;

namespace QV;

/// <summary>A trigger of hero skills or enemy skills.</summary>
public interface ISkillTrigger
{
    /// <summary>The type of the event. Some have other names for enemies, but the same values.</summary>
    SkillTriggerType Kind { get; }

    ComparisonType Compare { get; }
    double Value { get; }
    AffinityID Affinity { get; }
    int Hero { get; }
    string? Condition { get; }
    bool ConditionIsNegative { get; }
    string? Mission { get; }
    string? Skill { get; }
    bool LimitToTarget { get; }
    bool OnInstance { get; }
    string? ForSkill { get; }
    List<string>? Phases { get; }
    string? Currency { get; }
    List<string>? Currencies { get; }
    Expression ExThreshold { get; }
    IReadOnlyList<Expression> ExOperands { get; }

    bool IsInverted(bool someResult);
}
