using QV.Protocol.Leaderboard;

namespace QV.Server;

/// <summary>Returns the page around a player.</summary>
public sealed class FetchLeaderboardByPlayer : Handler<LeaderboardFetchGamerRequest, LeaderboardFetchResponse>, IQuery
{
    public override LeaderboardFetchResponse Handle(LeaderboardFetchGamerRequest request, Player player)
    {
        var leaderboard = FetchLeaderboardPage.Require(request.LeaderboardId, player.Game);
        var page = LeaderboardPage.Around(request.GamerId, leaderboard, player.Game);
        return FetchLeaderboardPage.Answer(page, leaderboard, request.GamerId, player.Game);
    }
}
