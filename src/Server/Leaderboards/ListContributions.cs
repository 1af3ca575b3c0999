using QV.Protocol;
using QV.Protocol.Leaderboard;

namespace QV.Server;

/// <summary>
/// Returns what each member of a guild has scored for it in the latest season. Members who have left are only part of the total.
/// </summary>
public sealed class ListContributions : Handler<GuildLeaderboardFetchMembersRequest, GuildLeaderboardFetchMembersResponse>, IQuery
{
    public override GuildLeaderboardFetchMembersResponse Handle(GuildLeaderboardFetchMembersRequest request, Player player)
    {
        var game = player.Game;
        var leaderboard = FetchGuildLeaderboardPage.Require(request.LeaderboardId, game);
        if (game.Troupes.FindInfo(request.GuildId, player) is null) throw Refusal.ForPlayer(player, ServerTexts.GuildGone, ErrorReason.Guild_NotFound);
        var response = new GuildLeaderboardFetchMembersResponse([], -1, 0);
        if (game.FindVisibleSeason(leaderboard) is not { } season) return response;
        var contributions = game.FindContributions(request.GuildId, season, leaderboard);
        response.TotalScore = contributions.Values.Sum(static row => row.Score);
        var members = (game.FindShared<Guild>(request.GuildId)?.Members ?? []).Keys
            .Select(id => contributions.GetValueOrDefault(id, new(0, long.MaxValue, id)));
        foreach (var (position, row) in members.Order().Index())
        {
            response.Positions[position] = game.Show(new(row, null));
            if (row.Entrant == player.Id) response.YourPosition = position;
        }
        return response;
    }
}
