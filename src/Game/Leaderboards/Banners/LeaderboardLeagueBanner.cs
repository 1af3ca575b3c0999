using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Heads what a league offers.</summary>
public sealed class LeaderboardLeagueBanner : Component
{
    public void Setup(ILeaderboardLeague league)
    {
        foreach (var element in Object.GetAllBelow<LeaderboardLeagueElement>(inactiveToo: true)) element.Setup(league, this);
    }
}
