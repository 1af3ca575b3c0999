using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of a league's banner.</summary>
public abstract class LeaderboardLeagueElement : Component
{
    /// <inheritdoc cref="LeaderboardRibbonElement.Setup"/>
    public abstract void Setup(ILeaderboardLeague league, Component source);
}
