using QV.Protocol;
using QV.Protocol.Leaderboard;

namespace QV.Server;

/// <summary>Returns what each member of a guild has scored for it in the latest season.</summary>
public sealed class ListContributions : Handler<GuildLeaderboardFetchMembersRequest, GuildLeaderboardFetchMembersResponse>
{
    public override GuildLeaderboardFetchMembersResponse Handle(GuildLeaderboardFetchMembersRequest request, Player player)
    {
        var game = player.Game;
        var leaderboard = FetchGuildLeaderboardPage.Require(request.LeaderboardId, game);
        if (game.Troupes.FindInfo(request.GuildId, player) is null) throw new Refusal(ErrorReason.Guild_NotFound, player.Translate(ServerTexts.GuildGone));
        var response = new GuildLeaderboardFetchMembersResponse([], -1, 0);
        if (game.FindVisibleSeason(leaderboard) is not { } season) return response;
        var rows = game.Database.All("SELECT player, score, reached FROM contributions WHERE leaderboard = ?1 AND season = ?2 AND guild = ?3",
            static row => new Standing(row.GetInt64(1), row.GetInt64(2), row.GetString(0)), game.Standings.IdOf(leaderboard), season.Id, request.GuildId);
        rows.Sort();
        foreach (var (position, row) in rows.Index())
        {
            response.Positions[position] = game.Show(new(row, null));
            response.TotalScore += row.Score;
            if (row.Entrant == player.Id) response.YourPosition = position;
        }
        return response;
    }
}
