using QV.Config;

namespace QV;

/// <summary>A row of a leaderboard. The screen sets its place before the set-up.</summary>
public abstract class StandingRowView<T> : TemplateAssetView<T> where T : class
{
    protected const string None = "---";

    public ILeaderboard? Leaderboard { get; set; }
    public ILeaderboardLeague? League { get; set; }

    /// <summary>Counted from 0; -1 for none.</summary>
    public int Position { get; set; } = -1;

    /// <summary>The number of entrants; -1 if it is unknown. Then no row is marked as rising or falling.</summary>
    public int TotalPositions { get; set; } = -1;

    protected string PositionText => Position < 0 ? None : Util.Format("{0:N0}", Position + 1);

    protected bool Promotes => TotalPositions >= 0 && League?.Promotes(Position, TotalPositions) == true;
    protected bool Demotes => TotalPositions >= 0 && League?.Demotes(Position, TotalPositions) == true;

    /// <param name="isOwn">Whether it is the row of the player or the player's guild.</param>
    protected string RibbonColor(bool isOwn) =>
        League?.RibbonAt(Position) is { } ribbon ? isOwn ? ribbon.PlayerRibbonColor : ribbon.RibbonColor : "#FFFFFFFF";
}
