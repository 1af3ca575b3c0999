using QV.Config;

namespace QV;

/// <summary>A skill with its owner.</summary>
public interface IBattleSkill : IExpressionContextProvider
{
    ISkillDescriptor SkillDesc { get; }
    double Power { get; set; }

    // The gear from which the skill comes, if any. Skills that it creates inherit this.
    Profile.Relic? Relic { get; set; }
    Scroll? Scroll { get; set; }

    /// <summary>The current target.</summary>
    IExpressionContextProvider? VsTarget { get; set; }

    /// <param name="effect">An effect of this skill that creates other skills.</param>
    /// <param name="menu">True outside of battles, where there are no targets.</param>
    IEnumerable<IBattleSkill> CreateSubSkills(SkillEffect effect, bool menu);
}
