using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>The seasons of guild wars, as a member of a guild sees them.</summary>
public static class GuildWarSeasons
{
    /// <summary>Matches are kept for two weeks after their season.</summary>
    private const int KeptSeconds = (6 + 14) * 24 * 60 * 60;

    /// <summary>Updates the player's guild wars, and draws the match of today if the guild has none yet.</summary>
    public static void UpdateGuildWars(this Player player)
    {
        var game = player.Game;
        // A release may have removed them.
        foreach (var (id, _) in player.Profile.GuildWars?.ToArray() ?? [])
            if (!game.Config.GuildWarActivities.ContainsKey(id)) player.Profile.GuildWars!.Remove(id);
        foreach (var activity in game.Config.GuildWarActivities.Values.Where(activity => activity.HasMatches(game)))
        {
            DeleteOldMatches(activity, game);
            if (player.FindGuild() is { } guild && GuildWarCalendar.At(activity, game) is { } calendar) player.Update(activity, calendar, guild);
        }
        // A deleted match can't be shown any more.
        foreach (var (id, war) in player.Profile.GuildWars ?? [])
        {
            if (game.HasShared<SharedGuildWar>(war.PreviousMatchId)) continue;
            war.PreviousMatchResultsViewed = true;
            // The id of the latest season's match tells which season that was.
            if (!game.Config.GuildWarActivities[id].HasMatches(game)) war.PreviousMatchId = "";
        }
    }

    /// <summary>Updates the copy of a match in the player's profile.</summary>
    internal static void Show(this Player player, string id, SharedGuildWar match)
    {
        if (match.ActivityId is not { } activity || match.SideOf(player.Id) is not { Guild: { } ownGuild } own
            || match.OpponentsOf(player.Id) is not { Guild: { } otherGuild } opponents
            || player.FindGuild()?.Info.GuildId != ownGuild.GuildId) return;
        var info = (player.Profile.GuildWars ??= []).GetValueOrDefault(activity) ?? (player.Profile.GuildWars[activity] = New(activity, match.EndTime));
        info.State = GuildWarInfoState.MatchReady;
        var participant = own.Find(player.Id)!;
        info.CurrentMatch = new(id, activity, ownGuild, otherGuild, own.RemainingAttacks, opponents.RemainingAttacks,
            match.KillsOf(own, player.Game), match.KillsOf(opponents, player.Game), match.StartTime ?? match.EndTime, match.EndTime,
            participant.RemainingAttacks, participant.WavesCleared);
    }

    private static void Update(this Player player, GuildWarActivity activity, GuildWarCalendar calendar, Guild guild)
    {
        var (game, wars) = (player.Game, player.Profile.GuildWars ??= []);
        var season = game.Shared<GuildWarSeason>(calendar.Season);
        if (!wars.TryGetValue(activity.GuildWarActivityId, out var info) || !BelongsTo(info, calendar))
        {
            if (info is not null && activity.PreviousGuildWarActivity is { } last) player.MoveToLastSeason(info, last, activity, guild);
            wars[activity.GuildWarActivityId] = info = New(activity.GuildWarActivityId, DateTimeUTC.FromDateTime(calendar.NextStart));
        }
        if (season.Matches.GetValueOrDefault(guild.Info.GuildId) is { } latest) game.PerformDue(latest);

        var match = calendar.IsMatchTime ? GuildWarDraw.MatchOfToday(activity, calendar, guild, game) : null;
        if (info.CurrentMatch is { } shown && shown.MatchId != match)
        {
            (info.PreviousMatchId, info.PreviousMatchResultsViewed, info.CurrentMatch) = (shown.MatchId, false, null);
            GuildWarStandings.Settle(calendar.Season, game);
        }
        info.State = calendar.HasEnded ? GuildWarInfoState.SeasonEnded : calendar.Day < 0 ? GuildWarInfoState.NotStarted : GuildWarInfoState.MatchReady;
        info.ExpectedNextMatchTime = DateTimeUTC.FromDateTime(calendar.NextStart);
        if (match is not null && game.FindShared<SharedGuildWar>(match) is { } running && running.TryJoin(match, player, guild, activity, season))
            player.Show(match, running);

        info.Positions = activity.FindLeaderboard(game) is { } leaderboard ? GuildWarStandings.Around(player, guild, leaderboard, calendar.Start) : [];
        // Guilds that have had no match have no result either.
        if (info.State == GuildWarInfoState.SeasonEnded && info.PreviousMatchId == "") info.SeasonResultsViewed = true;
    }

    /// <summary>Keeps a season that is over, until the next one is over too. Nobody who was away misses its results.</summary>
    private static void MoveToLastSeason(this Player player, GuildWarInfo info, GuildWarActivity last, GuildWarActivity activity, Guild guild)
    {
        var (game, wars) = (player.Game, player.Profile.GuildWars!);
        wars.Remove(last.GuildWarActivityId);
        if (info.CurrentMatch is { } match) (info.PreviousMatchId, info.PreviousMatchResultsViewed, info.CurrentMatch) = (match.MatchId, false, null);
        if (info.PreviousMatchId.Split('/') is not [_, var start, ..] || !long.TryParse(start, out var seconds)
            // Its time comes again if the clock was set back.
            || seconds > game.UnixSeconds || activity.FindLeaderboard(game) is not { } leaderboard) return;
        GuildWarStandings.Settle(GuildWarCalendar.IdOf(leaderboard.LeaderboardId, seconds), game);
        info.Positions = GuildWarStandings.Around(player, guild, leaderboard, DateTime.UnixEpoch.AddSeconds(seconds));
        if (info.Positions.Count == 0) return;
        (info.ActivityId, info.State) = (last.GuildWarActivityId, GuildWarInfoState.SeasonEnded);
        wars[last.GuildWarActivityId] = info;
    }

    private static void DeleteOldMatches(GuildWarActivity activity, GameState game)
    {
        var (from, to) = ($"{activity.GuildLeaderboardId}/", GuildWarCalendar.IdOf(activity.GuildLeaderboardId, game.UnixSeconds - KeptSeconds));
        foreach (var match in game.FindSharedIds<SharedGuildWar>(from, to))
        {
            // A guild that nobody has looked at since then still gets its trophies.
            game.PerformDue(match);
            game.RemoveShared<SharedGuildWar>(match);
            game.RemoveShared<Agenda>(match);
        }
        foreach (var season in game.FindSharedIds<GuildWarSeason>(from, to)) game.RemoveShared<GuildWarSeason>(season);
    }

    private static GuildWarInfo New(string activity, DateTimeUTC nextMatch) =>
        new(activity, GuildWarInfoState.NotStarted, nextMatch, "", previousMatchResultsViewed: true, seasonResultsViewed: false, []);

    /// <summary>Whether what the player knows is about this season. Ids of matches begin with that of their season.</summary>
    private static bool BelongsTo(GuildWarInfo info, GuildWarCalendar calendar)
    {
        var (latest, next) = (info.CurrentMatch?.MatchId ?? info.PreviousMatchId, info.ExpectedNextMatchTime.ToDateTime());
        return latest == "" ? next >= calendar.Start && next <= calendar.End : latest.StartsWith($"{calendar.Season}/", StringComparison.Ordinal);
    }
}
