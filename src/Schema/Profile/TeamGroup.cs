using System.Runtime.CompilerServices;

namespace QV.Profile;

public partial class TeamGroup
{
    /// <summary>Another one as soon as the server has sent the group again, whatever is in it.</summary>
    public int TeamGroupHash { get; private set; }

    public void Setup()
    {
        TeamGroupHash = Team.HashSeed;
        foreach (var team in Teams) TeamGroupHash ^= RuntimeHelpers.GetHashCode(team);
    }

    public void ApplyTeamGroup(TeamGroup teamGroup) => TeamGroupHash = teamGroup.TeamGroupHash;
}
