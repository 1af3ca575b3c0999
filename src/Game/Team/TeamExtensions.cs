using QV.Profile;

namespace QV;

public static class TeamExtensions
{
    /// <summary>Whether one of the team's heroes can counter a skill of the enemy. The team must belong to the signed-in player.</summary>
    public static bool HasEnemyCounter(this Team team, BattleEnemy enemy)
    {
        var heroes = team.GetEquippedHeroes(ProfileManager.Player?.Heroes ?? []);
        return enemy.IntelUiSkills.Exists(skill => skill.FilterHeroesWithCounters(heroes).Count > 0);
    }
}
