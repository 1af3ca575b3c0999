using QV.Config;

namespace QV;

/// <summary>Makes heroes as they are in battle, without one: cards tell from them what somebody would do there.</summary>
public interface IBattleModels
{
    /// <summary>One of the team, neither its leader nor a helper, with all of its skills that are of use in one of the situations.</summary>
    ISkillOwner<Skill> CreateTeamHero(Profile.Hero profileHero, List<string> situationIds);

    /// <summary>The same hero as an enemy, with its skills for defence and those that relics give it.</summary>
    ISkillOwner<EnemySkill> CreateDefender(Profile.Hero profileHero, List<Profile.Relic> defenderRelics);
}

/// <summary>A hero or an enemy in battle.</summary>
/// <typeparam name="TSkill">How the configuration describes its skills.</typeparam>
public interface ISkillOwner<in TSkill> : IExpressionContextProvider where TSkill : ISkillDescriptor
{
    IEnumerable<IBattleSkill> Skills { get; }

    /// <summary>A skill in its hands that is none of its own, with the power that the configuration gives it.</summary>
    IBattleSkill CreateSkill(TSkill skill);
}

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
