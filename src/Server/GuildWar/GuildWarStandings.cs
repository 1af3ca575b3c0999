using QV.Profile;

namespace QV.Server;

/// <summary>The standings of a season. Matches between guilds of bots are computed, not stored.</summary>
internal static class GuildWarStandings
{
    private const int Podium = 3;

    /// <summary>Returns the best guilds, the player's and its neighbours, by their place from 0.</summary>
    public static OrderedMap<int, GuildLeaderboardPositionInfo> Around(Guild guild, GuildWarCalendar calendar, GameState game)
    {
        var ranking = Rank(calendar.Season, calendar.DaysPlayed, game, guild.Info.GuildId);
        var (own, positions) = (ranking.FindIndex(entry => entry.Guild == guild.Info.GuildId), new OrderedMap<int, GuildLeaderboardPositionInfo>());
        foreach (var (place, (id, trophies)) in ranking.Index())
            if ((place < Podium || Math.Abs(place - own) <= 1) && game.FindShared<Guild>(id)?.Info is { } info)
                positions[place] = new(trophies) { GuildInfo = Describe(info) };
        return positions;
    }

    /// <summary>Returns the place of a guild, from 0.</summary>
    public static int PlaceOf(string guild, string season, int daysPlayed, GameState game) =>
        Rank(season, daysPlayed, game, guild).FindIndex(entry => entry.Guild == guild);

    /// <param name="daysPlayed">The days whose matches count.</param>
    public static long TrophiesOf(string guild, string seasonId, GuildWarSeason season, int daysPlayed, GameState game)
    {
        var (stored, isOfBots, sum) = (season.Trophies.GetValueOrDefault(guild), game.Rules.Guilds.Exists(other => other.Info.GuildId == guild), 0);
        for (var day = 0; day < daysPlayed; day++)
            sum = Math.Max(0,
                sum + (stored is not null && stored.TryGetValue(day, out var change) ? change : isOfBots ? Compute($"{seasonId}/{day}/{guild}") : 0));
        return sum;
    }

    private static List<(string Guild, long Trophies)> Rank(string seasonId, int daysPlayed, GameState game, string guild)
    {
        var season = game.Shared<GuildWarSeason>(seasonId);
        return
        [
            .. game.Rules.Guilds.Select(static other => other.Info.GuildId).Concat(season.Trophies.Keys).Append(guild).Distinct()
                .Select(id => (id, TrophiesOf(id, seasonId, season, daysPlayed, game))).OrderByDescending(static entry => entry.Item2),
        ];
    }

    /// <summary>Returns the trophies that a guild of bots has won or lost in a match. The result is always the same.</summary>
    private static int Compute(string match)
    {
        var random = new Random(match.Aggregate(17, static (hash, letter) => unchecked(hash * 31 + letter)));
        return random.Next(2) == 0 ? random.Next(20, 41) : -random.Next(10, 21);
    }

    /// <summary>Leaves out what standings don't show, since they are sent again whenever something in them changes.</summary>
    private static GuildInfo Describe(GuildInfo guild) =>
        new(guild.GuildId, guild.CreateTime, guild.Display, guild.DisplayTag, "", guild.JoinType, 0, guild.LocationId, guild.GuildEmblemId,
            guild.FrameAssetId, [], []);
}
