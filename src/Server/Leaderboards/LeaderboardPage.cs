using System.Globalization;
using QV.Config;

namespace QV.Server;

/// <summary>
/// A page of a division. The ids of its neighbours name the season and the entry next to them, so that a list that was
/// opened before the end of a season stays complete.
/// </summary>
internal sealed record LeaderboardPage(Division? Division, int Total, int First, List<Standings.Entry> Entries, string? Previous, string? Next)
{
    private const int MostPositions = 100_000_000;

    private const char Separator = '|', Forward = 'f', Back = 'b';

    /// <summary>Returns the page around an entrant, or an empty one without a league if the entrant has no place.</summary>
    public static LeaderboardPage Around(string entrant, ILeaderboard leaderboard, GameState game)
    {
        var standings = game.Standings;
        if (game.FindVisibleSeason(leaderboard) is not { } season
            || standings.FindDivisionOf(entrant, leaderboard, season) is not { } division) return new(null, 0, 0, [], null, null);
        var own = standings.FindStanding(division, leaderboard, entrant)!.Value;
        var before = standings.ReadBefore(own, game.Config.Settings.LeaderboardPageSize / 2, division, leaderboard);
        var after = standings.ReadAfter(before is [.., var last] ? last.Standing : null, game.Config.Settings.LeaderboardPageSize - before.Count, division,
            leaderboard);
        return Create(division, standings.PositionOf(own, division, leaderboard) - before.Count, [.. before, .. after], leaderboard, game);
    }

    /// <param name="id">The id of the page. With an unknown one, the division begins at its top.</param>
    public static LeaderboardPage Find(string? id, string? league, int number, ILeaderboard leaderboard, GameState game)
    {
        var (standings, size) = (game.Standings, game.Config.Settings.LeaderboardPageSize);
        var season = game.FindSeason(leaderboard);
        var cursor = Parse(id);
        if (cursor is { } known && known.Season != season?.Id)
        {
            if (FindEarlier(known.Season, leaderboard, game) is { } earlier) season = earlier;
            else cursor = null;
        }
        if (season is null || standings.FindDivision(leaderboard, season, league ?? leaderboard.HighestLeague!.LeaderboardLeagueId,
            number) is not { } division) return new(null, 0, 0, [], null, null);
        if (cursor is not { } at) return Create(division, 0, standings.ReadAfter(null, size, division, leaderboard), leaderboard, game);
        if (!division.IsEndless)
        {
            // Rivals move on between two pages, so that only the positions are certain. These lists are short.
            var first = at.IsForward ? at.Position : Math.Max(0, at.Position - size);
            return Create(division, first, [.. standings.ReadAfter(null, first + size, division, leaderboard).Skip(first)], leaderboard, game);
        }
        if (at.IsForward) return Create(division, at.Position, standings.ReadAfter(at.Standing, size, division, leaderboard), leaderboard, game);
        var entries = standings.ReadBefore(at.Standing, size, division, leaderboard);
        return Create(division, entries.Count < size ? 0 : Math.Max(0, at.Position - entries.Count), entries, leaderboard, game);
    }

    private static Season? FindEarlier(long id, ILeaderboard leaderboard, GameState game) =>
        id <= game.UnixSeconds && Season.Find(leaderboard, game.Config, DateTime.UnixEpoch.AddSeconds(id)) is { } season && season.Id == id ? season : null;

    private static LeaderboardPage Create(Division division, int first, List<Standings.Entry> entries, ILeaderboard leaderboard, GameState game)
    {
        var (total, overlap) = (game.Standings.CountEntrants(division, leaderboard), game.Config.Settings.LeaderboardOverlap);
        var canOverlap = entries.Count > overlap;
        return new(division, total, first, entries,
            first > 0 && canOverlap ? Write(division.Season, Back, first + overlap, entries[overlap].Standing) : null,
            first + entries.Count < total && canOverlap ? Write(division.Season, Forward, first + entries.Count - overlap, entries[^(1 + overlap)].Standing)
                : null);
    }

    /// <param name="position">The first position of the page after the entry, or the one after the last position of the page before it.</param>
    private static string Write(long season, char direction, int position, Standing entry) =>
        string.Create(CultureInfo.InvariantCulture,
            $"{season}{Separator}{direction}{Separator}{position}{Separator}{entry.Score}{Separator}{entry.Reached}{Separator}{entry.Entrant}");

    private static (long Season, bool IsForward, int Position, Standing Standing)? Parse(string? id) =>
        id?.Split(Separator, 6) is [var season, [Forward or Back] direction, var position, var score, var reached, var entrant]
        && Number(season) is { } start && Number(position) is { } place and <= MostPositions && Number(score) is { } points && Number(reached) is { } time
            ? (start, direction[0] == Forward, (int)place, new(points, time, entrant)) : null;

    private static long? Number(string text) => long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;
}
