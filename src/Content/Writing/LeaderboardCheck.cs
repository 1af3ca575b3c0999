using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>
/// Finds ribbons without a banner, places without a ribbon, and leaderboards of guild wars without an event, whose main phase sets the days of the matches.
/// </summary>
internal static class LeaderboardCheck
{
    public static IEnumerable<string> Check(Data data, Rules rules) =>
        (from board in data.GuildLeaderboards
         where board.Value.EventIds.Count == 0 && rules.Leaderboards.GetValueOrDefault(board.Key)?.Source == ScoreSource.GuildWars
         select $"GuildLeaderboards[{board.Key}]: a guild war needs an event")
        .Concat(data.GuildLeaderboards.Keys.Where(data.Leaderboards.ContainsKey)
            .Select(static id => $"GuildLeaderboards[{id}]: a leaderboard of players has the same id, so both would share their rules and standings"))
        .Concat(from entry in Members.Walk(data)
                where entry.Record is ILeaderboardRibbon { BannerAssetId: "" }
                select $"{entry.Place}.BannerAssetId: the ribbon needs a banner")
        .Concat(Members.Walk(data).SelectMany(static entry => entry.Record is ILeaderboardLeague league ? FindGaps(entry.Place, league) : []));

    /// <summary>A place without a ribbon is missing in the list, and gets the rewards of the last ribbon. One with two ribbons is there twice.</summary>
    private static IEnumerable<string> FindGaps(string place, ILeaderboardLeague league)
    {
        var end = 0;
        foreach (var ribbon in league.AllRibbons)
        {
            if (ribbon.PositionStart != end + 1)
                yield return $"{place}: the ribbon {ribbon.LeaderboardRibbonId} begins at place {ribbon.PositionStart}, but the places before it end at {end}";
            end = ribbon.PositionEnd;
        }
    }
}
