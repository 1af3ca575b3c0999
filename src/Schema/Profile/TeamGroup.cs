using System.Runtime.CompilerServices;

namespace QV.Profile;

public partial class TeamGroup
{
    /// <summary>Changes whenever the server sends the group again, even with the same content.</summary>
    public int TeamGroupHash { get; private set; }

    public void Setup()
    {
        TeamGroupHash = Team.HashSeed;
        foreach (var team in Teams) TeamGroupHash ^= RuntimeHelpers.GetHashCode(team);
    }

    /// <summary>Marks a team and its group as the last used ones in a situation, and removes the mark from all others.</summary>
    /// <returns>Whether the mark has changed.</returns>
    public static bool MarkLastUsed(List<TeamGroup> groups, int groupIndex, int teamIndex, string situationId)
    {
        var changed = false;
        for (var i = 0; i < groups.Count; i++)
        {
            var (used, teams) = (groups[i].LastUsedSituations, groups[i].Teams);
            changed |= i == groupIndex ? used.Add(situationId) : used.Remove(situationId);
            for (var j = 0; j < teams.Count; j++)
                changed |= j == teamIndex ? (teams[j].LastUsedSituations ??= []).Add(situationId) : teams[j].LastUsedSituations?.Remove(situationId) == true;
        }
        return changed;
    }

    /// <summary>Copies the group with its teams and the situations in which they were last used.</summary>
    public TeamGroup Clone()
    {
        var copy = new TeamGroup(Display, Teams.ConvertAll(static team => team.Clone()), [.. LastUsedSituations]);
        foreach (var (clone, team) in copy.Teams.Zip(Teams))
            (clone.GroupIndex, clone.LastUsedSituations) = (team.GroupIndex, team.LastUsedSituations?.ToHashSet());
        return copy;
    }

    public void ApplyTeamGroup(TeamGroup teamGroup) => TeamGroupHash = teamGroup.TeamGroupHash;
}
