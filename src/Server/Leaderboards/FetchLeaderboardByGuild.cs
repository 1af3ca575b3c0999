using QV.Protocol.Leaderboard;

namespace QV.Server;

/// <summary>Returns the page around a guild.</summary>
public sealed class FetchLeaderboardByGuild : Handler<GuildLeaderboardFetchGuildRequest, GuildLeaderboardFetchResponse>, IQuery
{
    public override GuildLeaderboardFetchResponse Handle(GuildLeaderboardFetchGuildRequest request, Player player)
    {
        var leaderboard = FetchGuildLeaderboardPage.Require(request.GuildLeaderboardId, player.Game);
        var page = LeaderboardPage.Around(request.GuildId ?? "", leaderboard, player.Game);
        return FetchGuildLeaderboardPage.Answer(page, leaderboard, request.GuildId, player);
    }
}
