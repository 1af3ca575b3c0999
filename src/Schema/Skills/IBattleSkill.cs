using QV.Config;

namespace QV;

/// <summary>A skill in somebody's hands.</summary>
public interface IBattleSkill : IExpressionContextProvider
{
    ISkillDescriptor SkillDesc { get; }
    double Power { get; set; }

    // The gear that it comes from, if it does; skills that it makes come from the same.
    Profile.Relic? Relic { get; set; }
    Scroll? Scroll { get; set; }

    /// <summary>Whom it acts against.</summary>
    IExpressionContextProvider? VsTarget { get; set; }

    /// <param name="effect">One of its own that makes other skills.</param>
    /// <param name="menu">Outside battles, where there is nobody to aim at.</param>
    IEnumerable<IBattleSkill> CreateSubSkills(SkillEffect effect, bool menu);
}
