using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>Finds leaderboards of guild wars without an event. The matches are on the days of its main phase.</summary>
internal static class LeaderboardCheck
{
    public static IEnumerable<string> Check(Data data, Rules rules) =>
        from board in data.GuildLeaderboards
        where board.Value.EventIds.Count == 0 && rules.Leaderboards.GetValueOrDefault(board.Key)?.Source == ScoreSource.GuildWars
        select $"GuildLeaderboards[{board.Key}]: a guild war needs an event";
}
