using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>
/// How players score on leaderboards and see their places. Everything follows from the clock when a player sends a request, also
/// the <see cref="SeasonPayments"/>.
/// </summary>
public static class Competition
{
    /// <summary>Adds the points of a won battle on all leaderboards whose season ran when it began, also for the player's guild.</summary>
    public static void ScoreBattle(this Player player, long points, DateTime began) => player.Score(ScoreSource.Battles, null, points, began);

    /// <summary>Counts the score of one battle against a raid boss, if it is the best so far.</summary>
    public static void ScoreRaidBoss(this Player player, string raidBossId, double score, DateTime began) =>
        player.Score(ScoreSource.RaidBoss, raidBossId, (long)Math.Min(score, long.MaxValue / 2), began);

    /// <summary>Pays what has ended, and updates the places in the profile.</summary>
    public static void UpdateStandings(this Player player)
    {
        if (player.Game.IsBot(player.Id)) return;
        player.PaySeasons();
        player.PayGuildSeasons();
        player.ShowStandings();
        player.FindGuild()?.ShowStandings(player);
    }

    /// <summary>Returns the places of a player, for the profile that others see. Those of rivals are the ones on the reader's lists.</summary>
    public static OrderedMap<string, Profile.Leaderboard> FindStandingsOf(this Player reader, string playerId)
    {
        var game = reader.Game;
        OrderedMap<string, Profile.Leaderboard> places = [];
        foreach (var leaderboard in game.Config.Leaderboards.Values)
        {
            if (game.FindVisibleSeason(leaderboard) is not { } season) continue;
            if (game.FindDivisionWith(playerId, reader.Id, leaderboard, season) is { } division
                && game.Describe(playerId, leaderboard, season, division) is var place && (playerId != reader.Id || !reader.HasJustMissed(season, place)))
                places[leaderboard.LeaderboardId] = place;
        }
        return places;
    }

    /// <summary>Whether anybody can have a place on a leaderboard: the server knows what it counts, and it has leagues.</summary>
    internal static bool Ranks(this GameState game, ILeaderboard leaderboard) =>
        leaderboard.LeagueIds.Length > 0 && game.Rules.Leaderboards.ContainsKey(leaderboard.LeaderboardId);

    /// <summary>Returns the division of a player or guild. Rivals can be in several: the one on the reader's lists counts.</summary>
    /// <param name="reader">The player who asks, or that player's guild.</param>
    internal static Division? FindDivisionWith(this GameState game, string entrant, string? reader, ILeaderboard leaderboard, Season season)
    {
        var standings = game.Standings;
        Division?[] lists = [standings.FindDivisionOf(entrant, leaderboard, season),
            reader is null ? null : standings.FindDivisionOf(reader, leaderboard, season),
            leaderboard.LeagueIds is [var top, ..] ? standings.FindDivision(leaderboard, season, top, 0) : null];
        return Array.Find(lists, list => list is not null && standings.FindStanding(list, leaderboard, entrant) is not null);
    }

    /// <summary>Returns the season whose places are shown: until the next one is announced. Null if there are no places.</summary>
    internal static Season? FindVisibleSeason(this GameState game, ILeaderboard leaderboard) =>
        game.Ranks(leaderboard) && game.FindSeason(leaderboard) is { } season && game.Now < season.Leaves ? season : null;

    /// <summary>Returns the season that a leaderboard shows, also if it is over. It is null before the first one.</summary>
    internal static Season? FindSeason(this GameState game, ILeaderboard leaderboard)
    {
        var latest = Season.Find(leaderboard, game.Config, game.Now);
        if (latest is null || game.Standings.RulesOf(leaderboard).LastSeasonOf is null) return latest;
        var last = game.Now < latest.Leaves ? Season.Find(leaderboard, game.Config, latest.Starts.AddTicks(-1)) : latest;
        return last is null ? null : last with { Leaves = DateTime.MaxValue };
    }

    /// <summary>Returns the league with that id. If a release has removed it, returns the one that fits the usual score best.</summary>
    public static ILeaderboardLeague FindNearestLeague(this GameState game, ILeaderboard leaderboard, string? id, long usualScore) =>
        id is null ? leaderboard.LowestLeague!
            : leaderboard.FindLeague(id)
                ?? leaderboard.AllLeagues.MinBy(league => Math.Abs(game.Standings.RulesOf(leaderboard).UsualScores[league.LeaderboardLeagueId] - usualScore))!;

    private static void Score(this Player player, ScoreSource source, string? raidBoss, long points, DateTime began)
    {
        var (game, guild) = (player.Game, player.FindGuild());
        // A season that ended in the meantime decides about the league of this one.
        player.PaySeasons();
        foreach (var leaderboard in game.Config.Leaderboards.Values)
        {
            if (FindOpenSeason(leaderboard) is not { } season) continue;
            var usual = player.Notes.UsualScores.GetValueOrDefault(leaderboard.LeaderboardId);
            game.Standings.Score(player.Id, points, leaderboard, season, () =>
                game.FindNearestLeague(leaderboard, player.ProvisionalLeagues.GetValueOrDefault(leaderboard.LeaderboardId), usual).LeaderboardLeagueId,
                () => usual);
        }
        if (guild is not null)
            foreach (var leaderboard in game.Config.GuildLeaderboards.Values)
                if (FindOpenSeason(leaderboard) is { } season) guild.Contribute(player, points, leaderboard, season);
        player.UpdateStandings();

        Season? FindOpenSeason(ILeaderboard leaderboard) =>
            game.Ranks(leaderboard) && game.Standings.RulesOf(leaderboard) is var rules && rules.Source == source
                && (rules.RaidBossId ?? raidBoss) == raidBoss
            && Season.Find(leaderboard, game.Config, began) is { } season && began < season.Ends && game.Now < season.Closes ? season : null;
    }

    private static void ShowStandings(this Player player)
    {
        var (game, profile) = (player.Game, player.Profile);
        OrderedMap<string, Profile.Leaderboard> places = [];
        OrderedMap<LeaderboardDivision, List<LeaderboardPositionInfo>> top = [];
        foreach (var leaderboard in game.Config.Leaderboards.Values)
        {
            var id = leaderboard.LeaderboardId;
            if (!game.Ranks(leaderboard)) continue;
            var season = game.FindVisibleSeason(leaderboard);
            var division = season is null ? null : game.Standings.FindDivisionOf(player.Id, leaderboard, season);
            if (division is not null && game.Describe(player.Id, leaderboard, season!, division) is var place && !player.HasJustMissed(season!, place))
                places[id] = place;
            else
                player.ProvisionalLeagues[id] = game.FindNearestLeague(leaderboard, player.ProvisionalLeagues.GetValueOrDefault(id),
                    player.Notes.UsualScores.GetValueOrDefault(id)).LeaderboardLeagueId;
            if (leaderboard.TopN == 0 || Season.Find(leaderboard, game.Config, game.Now) is not { } latest) continue;
            division ??= leaderboard.TopLeagueId.Length > 0 ? game.Standings.FindDivision(leaderboard, latest, leaderboard.TopLeagueId, 0) : null;
            if (division is null) continue;
            top[new(id, division.League, division.Number)] = [.. game.Standings.ReadAfter(null, leaderboard.TopN, division, leaderboard)
                .Select(entry => game.Show(entry))];
        }
        // Empty maps are sent, missing ones are not.
        (profile.Leaderboards, profile.LeaderboardTopN) = (places, top);
    }

    /// <summary>Whether a season is over in which the player came last, and that had begun before the account was created. Such a place isn't shown.</summary>
    private static bool HasJustMissed(this Player player, Season season, Profile.Leaderboard place) =>
        player.Game.Now >= season.Ends && place.YourPlacement + 1 >= place.TotalPlayers
            && player.Profile.BasicInfo?.Created is { } created && created.ToDateTime() > season.Starts;

    private static Profile.Leaderboard Describe(this GameState game, string playerId, ILeaderboard leaderboard, Season season, Division division)
    {
        var standing = game.Standings.FindStanding(division, leaderboard, playerId)!.Value;
        return new(leaderboard.LeaderboardId, game.FindNearestLeague(leaderboard, division.League, standing.Score).LeaderboardLeagueId,
            game.Standings.CountEntrants(division, leaderboard),
            game.Standings.PositionOf(standing, division, leaderboard), division.Number, game.Now >= season.Ends, standing.Score);
    }

    extension(Player player)
    {
        private OrderedMap<string, string> ProvisionalLeagues => player.Profile.ProvisionalLeaderboardPlacements ??= [];
    }

    internal static LeaderboardPositionInfo Show(this GameState game, Standings.Entry entry)
    {
        var row = new LeaderboardPositionInfo(entry.Standing.Score);
        if ((entry.Card ?? game.WalkOns.FindCard(entry.Standing.Entrant) ?? game.FindCard(entry.Standing.Entrant)) is { } card) row.Player = card;
        return row;
    }
}
