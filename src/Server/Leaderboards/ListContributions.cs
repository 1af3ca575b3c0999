using QV.Protocol;
using QV.Protocol.Leaderboard;

namespace QV.Server;

/// <summary>
/// Returns what each member of a guild has scored for it in the latest season. Members who have left are only part of the total.
/// </summary>
public sealed class ListContributions : Handler<GuildLeaderboardFetchMembersRequest, GuildLeaderboardFetchMembersResponse>
{
    public override GuildLeaderboardFetchMembersResponse Handle(GuildLeaderboardFetchMembersRequest request, Player player)
    {
        var game = player.Game;
        var leaderboard = FetchGuildLeaderboardPage.Require(request.LeaderboardId, game);
        if (game.Troupes.FindInfo(request.GuildId, player) is null) throw new Refusal(ErrorReason.Guild_NotFound, player.Translate(ServerTexts.GuildGone));
        var response = new GuildLeaderboardFetchMembersResponse([], -1, 0);
        if (game.FindVisibleSeason(leaderboard) is not { } season) return response;
        var contributions = game.Database.All("SELECT player, score, reached FROM contributions WHERE leaderboard = ?1 AND season = ?2 AND guild = ?3",
            static row => new Standing(row.GetInt64(1), row.GetInt64(2), row.GetString(0)), game.Standings.IdOf(leaderboard), season.Id, request.GuildId);
        response.TotalScore = contributions.Sum(static row => row.Score);
        var byPlayer = contributions.ToDictionary(static row => row.Entrant);
        var members = (game.FindShared<Guild>(request.GuildId)?.Members ?? []).Keys.Select(id => byPlayer.GetValueOrDefault(id, new(0, long.MaxValue, id)));
        foreach (var (position, row) in members.Order().Index())
        {
            response.Positions[position] = game.Show(new(row, null));
            if (row.Entrant == player.Id) response.YourPosition = position;
        }
        return response;
    }
}
