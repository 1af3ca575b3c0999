using QV.Config;
using QV.Protocol.Leaderboard;

namespace QV.Server;

/// <summary>Returns a page of a division, by default the first one of the latest season.</summary>
public sealed class FetchLeaderboardPage : Handler<LeaderboardFetchPageRequest, LeaderboardFetchResponse>, IQuery
{
    public override LeaderboardFetchResponse Handle(LeaderboardFetchPageRequest request, Player player)
    {
        var leaderboard = Require(request.LeaderboardId, player.Game);
        if (leaderboard.Leagues?.ContainsKey(request.LeaderboardLeagueId) != true)
            throw new Refusal($"{request.LeaderboardId} has no league {request.LeaderboardLeagueId}");
        var page = LeaderboardPage.Find(request.PageId, request.LeaderboardLeagueId, request.DivisionId, leaderboard, player.Game);
        var response = Answer(page, leaderboard, "", player.Game);
        if (page.Division is null) (response.LeaderboardLeagueId, response.DivisionId) = (request.LeaderboardLeagueId, request.DivisionId);
        return response;
    }

    internal static Leaderboard Require(string id, GameState game) =>
        game.Rules.Leaderboards.ContainsKey(id) && game.Config.Leaderboards.TryGetValue(id, out var leaderboard) ? leaderboard
            : throw new Refusal($"there is no leaderboard {id}");

    internal static LeaderboardFetchResponse Answer(LeaderboardPage page, Leaderboard leaderboard, string requested, GameState game)
    {
        var response = new LeaderboardFetchResponse(page.Division?.League ?? leaderboard.BottomLeague?.LeaderboardLeagueId ?? "", page.Division?.Number ?? 0,
            page.Total, [],
            page.Entries.FindIndex(entry => entry.Standing.Entrant == requested) is >= 0 and var index ? page.First + index : -1);
        foreach (var (place, entry) in page.Entries.Index()) response.Positions[page.First + place] = game.Show(entry);
        if (page.Previous is { } previous) response.PrevPageId = previous;
        if (page.Next is { } next) response.NextPageId = next;
        return response;
    }
}
