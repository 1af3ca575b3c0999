using QV.Config;

namespace QV;

/// <summary>A hero or an enemy in battle.</summary>
/// <typeparam name="TSkill">How the configuration describes its skills.</typeparam>
public interface ISkillOwner<in TSkill> : IExpressionContextProvider where TSkill : ISkillDescriptor
{
    IEnumerable<IBattleSkill> Skills { get; }

    /// <summary>A skill in its hands that is none of its own, with the power that the configuration gives it.</summary>
    IBattleSkill CreateSkill(TSkill skill);
}
