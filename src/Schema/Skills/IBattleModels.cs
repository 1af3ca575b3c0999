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
