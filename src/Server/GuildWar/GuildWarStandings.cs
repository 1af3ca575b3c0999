using System.Globalization;
using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>
/// The trophies of guilds in a season, on the leaderboard of the activity. Matches between guilds of bots are computed, not
/// stored.
/// </summary>
internal static class GuildWarStandings
{
    private const int Podium = 3, FewestTrophies = 20, MostTrophies = 100;

    extension(GuildWarActivity activity)
    {
        /// <summary>Returns null if the release no longer has it, or its rules or leagues.</summary>
        public Config.GuildLeaderboard? FindLeaderboard(GameState game) =>
            game.Config.GuildLeaderboards.GetValueOrDefault(activity.GuildLeaderboardId) is { } leaderboard && game.Ranks(leaderboard) ? leaderboard : null;

        /// <summary>
        /// Whether guilds fight in it. Others only show the last season of an activity, which the release may no longer have. If the release lacks the
        /// leaderboard, matches wait for one that has it again.
        /// </summary>
        public bool HasMatches(GameState game) => activity.NextGuildWarActivity is null
            && activity.FindLeaderboard(game) is { } leaderboard && game.Standings.RulesOf(leaderboard).LastSeasonOf is null;
    }

    /// <summary>Gives a guild a place in the season. It brings its trophies from the last one in which it had a place, up to a limit.</summary>
    public static void Enter(Guild guild, GuildWarActivity activity, GuildWarCalendar calendar, GameState game)
    {
        var id = guild.Info.GuildId;
        if (activity.FindLeaderboard(game) is not { } leaderboard || Season.Find(leaderboard, game.Config, calendar.Start) is not { } season
            || game.Standings.FindDivisionOf(id, leaderboard, season) is not null) return;
        var kept = game.Standings.FindLastDivisionOf(id, leaderboard, season.Id) is { } last
            ? Math.Min(game.Standings.FindStanding(last, leaderboard, id)!.Value.Score, activity.MaxInitialGuildLeaderboardScore) : 0;
        // The standings have shown a guild of bots until now.
        var isRival = game.Rules.Guilds.Exists(other => other.Info.GuildId == id) && (kept == 0 || calendar.DaysPlayed > 0);
        var trophies = isRival ? Compute(id, calendar, game) : kept;
        game.Standings.Seat(id, trophies, leaderboard, season, () => guild.LeagueOf(leaderboard, game), static () => 0);
    }

    /// <summary>Notes what a player or bot has done for the guild.</summary>
    public static void Credit(this SharedGuildWar match, string gamerId, int kills, GameState game)
    {
        if (match.FindSeason(game) is var (leaderboard, season))
            game.Credit(match.SideOf(gamerId)!.Guild!.GuildId, gamerId, kills, leaderboard, season.Id);
    }

    /// <summary>Counts what a guild has won or lost in a match, and returns its result.</summary>
    /// <param name="change">Negative after a defeat.</param>
    public static GuildWarMatchResult Count(string guild, int change, SharedGuildWar match, GameState game)
    {
        if (match.FindSeason(game) is not var (leaderboard, season)) return new(0, 0);
        var division = game.Standings.FindDivisionOf(guild, leaderboard, season);
        var before = division is not null ? game.Standings.FindStanding(division, leaderboard, guild)!.Value.Score
            : Compute(guild, new(match.Season!, DateTime.UnixEpoch.AddSeconds(season.Id), match.Day + 1, match.StartTime!.ToDateTime()), game);
        var after = Math.Max(0, before + change);
        if (division is not null) game.Standings.SetScore(guild, after, leaderboard, season);
        else
        {
            var trophies = game.Shared<GuildWarSeason>(match.Season!).Trophies;
            if (!trophies.TryGetValue(guild, out var days)) trophies[guild] = days = [];
            days[match.Day] = change;
        }
        return new(after, after - before);
    }

    /// <summary>Returns the trophies of a guild of bots or a touring troupe, which are always the same.</summary>
    public static long Compute(string guild, GuildWarCalendar calendar, GameState game)
    {
        var stored = game.FindShared<GuildWarSeason>(calendar.Season)?.Trophies.GetValueOrDefault(guild);
        var sum = FewestTrophies + (long)(StableHash.Fraction($"{calendar.Season}/{guild}") * (MostTrophies - FewestTrophies));
        for (var day = 0; day < calendar.DaysPlayed; day++)
            sum = Math.Max(0, sum + (stored is not null && stored.TryGetValue(day, out var change) ? change : ResultOf(guild, calendar.StartOf(day))));
        return sum;
    }

    /// <summary>Returns the best guilds, the player's and its neighbours, by their place from 0. Empty before the guild's first match.</summary>
    public static OrderedMap<int, GuildLeaderboardPositionInfo> Around(Player player, Guild guild, Config.GuildLeaderboard leaderboard, DateTime start)
    {
        var (game, positions) = (player.Game, new OrderedMap<int, GuildLeaderboardPositionInfo>());
        if (Season.Find(leaderboard, game.Config, start) is not { } season
            || game.Standings.FindDivisionOf(guild.Info.GuildId, leaderboard, season) is not { } division) return positions;
        var entries = game.Standings.ReadAfter(null, game.Standings.CountEntrants(division, leaderboard), division, leaderboard);
        var own = entries.FindIndex(entry => entry.Standing.Entrant == guild.Info.GuildId);
        // The last one has both neighbours above it.
        var nearest = Math.Min(own - 1, entries.Count - 3);
        foreach (var (place, entry) in entries.Index())
            if (place < Podium || (place >= nearest && place <= own + 1))
                positions[place] = new(entry.Standing.Score) { GuildInfo = Describe(game.Troupes.Show(entry.Standing.Entrant, player)) };
        return positions;
    }

    /// <summary>Lets all matches of a season end that are over. Guilds that nobody has looked at since then get their trophies too.</summary>
    public static void Settle(string season, GameState game)
    {
        // All ids that begin with the season and a slash, since '0' is the character after '/'.
        foreach (var match in game.FindSharedIds<Agenda>($"{season}/", $"{season}0"))
        {
            game.PerformDue(match);
            // Later calls skip the matches that are over.
            if (game.FindShared<Agenda>(match) is { Acts.Count: 0 }) game.RemoveShared<Agenda>(match);
        }
    }

    /// <summary>Whether the release has the leaderboard of a match. Without it, the match would end without trophies.</summary>
    public static bool IsRanked(this SharedGuildWar match, GameState game) => match.FindSeason(game) is not null;

    /// <summary>The id of the season has its leaderboard and its start, so the release may lack the activity and its event.</summary>
    private static (Config.GuildLeaderboard, Season)? FindSeason(this SharedGuildWar match, GameState game) =>
        match.Season?.Split('/') is [var id, var start] && game.Config.GuildLeaderboards.GetValueOrDefault(id) is { } leaderboard && game.Ranks(leaderboard)
            ? (leaderboard, Season.Endless with { Id = long.Parse(start, CultureInfo.InvariantCulture) }) : null;

    private static int ResultOf(string guild, DateTime match) =>
        StableHash.Fraction(guild, match.UnixSeconds) is < 0.5 and var won ? 20 + (int)(won * 40)
            : -10 - (int)(StableHash.Fraction(guild, -match.UnixSeconds) * 10);

    /// <summary>Leaves out what standings don't show, since they are sent again whenever something in them changes.</summary>
    private static GuildInfo Describe(GuildInfo guild) =>
        new(guild.GuildId, guild.CreateTime, guild.Display, guild.DisplayTag, "", guild.JoinType, guild.MemberCount, guild.LocationId, guild.GuildEmblemId,
            guild.FrameAssetId, [], []);
}
