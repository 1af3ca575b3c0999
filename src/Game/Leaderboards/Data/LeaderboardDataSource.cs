using QV.Profile;
using QV.Protocol.Leaderboard;
using QV.Wire;

namespace QV;

/// <summary>The players of a division.</summary>
public sealed class LeaderboardDataSource : StandingsSource<LeaderboardFetchResponse, LeaderboardPositionInfo>
{
    private LeaderboardDataSource(string leaderboardId) : base(ConfigManager.Data.Leaderboards[leaderboardId]) { }

    /// <summary>Begins with the page around a player.</summary>
    public static LeaderboardDataSource SourceByGamer(string leaderboardId, string gamerId)
    {
        var source = new LeaderboardDataSource(leaderboardId);
        var player = ProfileManager.Player is { } own && own.BasicInfo?.GamerId == gamerId ? own : null;
        var entry = player?.Leaderboards?.GetValueOrDefault(leaderboardId);
        if (entry is null && player?.ProvisionalLeaderboardPlacements?.GetValueOrDefault(leaderboardId) is { } provisional)
            source.BeginProvisional(source.Leaderboard.FindLeague(provisional));
        else source.BeginWith(new LeaderboardFetchGamerRequest(leaderboardId, gamerId), source.Leaderboard.FindLeague(entry?.LeaderboardLeagueId));
        return source;
    }

    /// <summary>Begins at the top of a league's first division.</summary>
    public static LeaderboardDataSource SourceByLeaderboard(string leaderboardId, string leagueId)
    {
        var source = new LeaderboardDataSource(leaderboardId);
        source.BeginWith(new LeaderboardFetchPageRequest(leaderboardId, leagueId, divisionId: 0), source.Leaderboard.FindLeague(leagueId));
        return source;
    }

    protected override IRequest<LeaderboardFetchResponse> RequestPage(string page) =>
        new LeaderboardFetchPageRequest(Leaderboard.LeaderboardId, LeagueId, DivisionId) { PageId = page };
}
