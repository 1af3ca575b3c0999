using QV.Config;

namespace QV;

/// <summary>A hero or enemy in battle.</summary>
/// <typeparam name="TSkill">The configuration type of its skills.</typeparam>
public interface ISkillOwner<in TSkill> : IExpressionContextProvider where TSkill : ISkillDescriptor
{
    IEnumerable<IBattleSkill> Skills { get; }

    /// <summary>Creates an additional skill for this owner, with the power from the configuration.</summary>
    IBattleSkill CreateSkill(TSkill skill);
}
