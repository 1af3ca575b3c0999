namespace QV.Config;

public partial class Leaderboard
{
    /// <summary>The league in which all players start.</summary>
    public LeaderboardLeague? BottomLeague => Leagues?.Values.MaxBy(league => league.DisplayOrder);
}
