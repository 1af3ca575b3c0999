namespace QV.Config;

/// <summary>A league of a leaderboard. Its divisions are separate tables.</summary>
public interface ILeaderboardLeague
{
    string LeaderboardId { get; }
    string LeaderboardLeagueId { get; }
    LocalizedString Display { get; }

    /// <summary>Smaller divisions promote and demote nobody.</summary>
    int MinEntrants { get; }
    int PromoteCountPositions { get; }
    int DemoteCountPositions { get; }

    /// <summary>The ids of the ribbons, from the highest position.</summary>
    string[] RibbonIds { get; }

    ILeaderboardRibbon FindRibbon(string id);

    /// <summary>Returns the ribbon of a position, counted from 0. Positions without one get the lowest ribbon.</summary>
    ILeaderboardRibbon? RibbonAt(int position);
}
