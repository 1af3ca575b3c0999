using QV.Profile;

namespace QV.Protocol.Leaderboard;

public partial class LeaderboardFetchResponse : ILeaderboardPage<LeaderboardPositionInfo>
{
    public bool Parsed { get; private set; }
    public int PositionMin { get; private set; }
    public int PositionMax { get; private set; }

    string ILeaderboardPage<LeaderboardPositionInfo>.League => LeaderboardLeagueId;
    int ILeaderboardPage<LeaderboardPositionInfo>.Division => DivisionId;
    int ILeaderboardPage<LeaderboardPositionInfo>.Total => TotalPlayers;
    int ILeaderboardPage<LeaderboardPositionInfo>.RequestedPosition => RequestedPlayerPosition;

    public void Parse()
    {
        if (Parsed) return;
        (PositionMin, PositionMax) = Positions.Count == 0 ? (-1, -1) : (Positions.Keys.Min(), Positions.Keys.Max());
        Parsed = true;
    }
}
