using QV.Config;

namespace QV;

/// <summary>Whom a skill can be bound to.</summary>
public interface ISkillTarget
{
    AffinityID AffinityId { get; }
}
