using QV.Config;

namespace QV;

/// <summary>Creates battle models of heroes outside of battles. Cards use them to show what a hero would do.</summary>
public interface IBattleModels
{
    /// <summary>Creates a regular team member, with its skills that are active in one of the situations.</summary>
    ISkillOwner<Skill> CreateTeamHero(Profile.Hero profileHero, List<string> situationIds);

    /// <summary>Creates the hero as an enemy, with its defender skills and those from relics.</summary>
    ISkillOwner<EnemySkill> CreateDefender(Profile.Hero profileHero, List<Profile.Relic> defenderRelics);
}
