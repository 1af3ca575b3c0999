using QV.Profile;

namespace QV.Protocol.Leaderboard;

public partial class GuildLeaderboardFetchResponse : ILeaderboardPage<GuildLeaderboardPositionInfo>
{
    public bool Parsed { get; private set; }
    public int PositionMin { get; private set; }
    public int PositionMax { get; private set; }

    string ILeaderboardPage<GuildLeaderboardPositionInfo>.League => GuildLeaderboardLeagueId ?? "";
    int ILeaderboardPage<GuildLeaderboardPositionInfo>.Division => DivisionId;
    int ILeaderboardPage<GuildLeaderboardPositionInfo>.Total => TotalGuilds;
    int ILeaderboardPage<GuildLeaderboardPositionInfo>.RequestedPosition => RequestedGuildPosition;

    public void Parse()
    {
        if (Parsed) return;
        (PositionMin, PositionMax) = Positions.Count == 0 ? (-1, -1) : (Positions.Keys.Min(), Positions.Keys.Max());
        Parsed = true;
    }
}
