namespace QV.Config;

public partial class Leaderboard
{
    /// <summary>Where everybody begins.</summary>
    public LeaderboardLeague? BottomLeague => Leagues?.Values.MaxBy(league => league.DisplayOrder);
}
