using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>Finds ribbons without a banner, and leaderboards of guild wars without an event, whose main phase sets the days of the matches.</summary>
internal static class LeaderboardCheck
{
    public static IEnumerable<string> Check(Data data, Rules rules) =>
        (from board in data.GuildLeaderboards
         where board.Value.EventIds.Count == 0 && rules.Leaderboards.GetValueOrDefault(board.Key)?.Source == ScoreSource.GuildWars
         select $"GuildLeaderboards[{board.Key}]: a guild war needs an event")
        .Concat(from entry in Members.Walk(data)
                where entry.Record is ILeaderboardRibbon { BannerAssetId: "" }
                select $"{entry.Place}.BannerAssetId: the ribbon needs a banner");
}
