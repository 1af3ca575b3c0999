using QV.Config;
using QV.Protocol.Leaderboard;

namespace QV.Server;

/// <inheritdoc cref="FetchLeaderboardPage"/>
public sealed class FetchGuildLeaderboardPage : Handler<GuildLeaderboardFetchPageRequest, GuildLeaderboardFetchResponse>, IQuery
{
    public override GuildLeaderboardFetchResponse Handle(GuildLeaderboardFetchPageRequest request, Player player)
    {
        var leaderboard = Require(request.GuildLeaderboardId, player.Game);
        var league = request.GuildLeaderboardLeagueId is { Length: > 0 } id ? id : leaderboard.TopLeague?.LeaderboardLeagueId ?? "";
        if (leaderboard.Leagues?.ContainsKey(league) != true) throw new Refusal($"{request.GuildLeaderboardId} has no league {league}");
        var page = LeaderboardPage.Find(request.PageId, league, request.DivisionId, leaderboard, player.Game);
        var response = Answer(page, leaderboard, null, player);
        if (page.Division is null) (response.GuildLeaderboardLeagueId, response.DivisionId) = (league, request.DivisionId);
        return response;
    }

    internal static GuildLeaderboard Require(string id, GameState game) =>
        game.Rules.Leaderboards.ContainsKey(id) && game.Config.GuildLeaderboards.TryGetValue(id, out var leaderboard) ? leaderboard
            : throw new Refusal($"there is no leaderboard {id}");

    internal static GuildLeaderboardFetchResponse Answer(LeaderboardPage page, GuildLeaderboard leaderboard, string? requested, Player player)
    {
        var response = new GuildLeaderboardFetchResponse(page.Total, [],
            page.Entries.FindIndex(entry => entry.Standing.Entrant == requested) is >= 0 and var index ? page.First + index : -1)
        {
            GuildLeaderboardLeagueId = page.Division?.League ?? leaderboard.BottomLeague?.LeaderboardLeagueId ?? "", DivisionId = page.Division?.Number ?? 0,
        };
        foreach (var (place, entry) in page.Entries.Index()) response.Positions[page.First + place] = player.ShowGuild(entry);
        if (page.Previous is { } previous) response.PrevPageId = previous;
        if (page.Next is { } next) response.NextPageId = next;
        return response;
    }
}
