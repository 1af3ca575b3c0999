using QV.Config;

namespace QV;

/// <summary>A hero or enemy that a skill can be bound to.</summary>
public interface ISkillTarget
{
    AffinityID AffinityId { get; }
}
