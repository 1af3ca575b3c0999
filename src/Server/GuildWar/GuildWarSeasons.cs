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
        foreach (var war in player.Profile.GuildWars?.Values.Where(war => !game.HasShared<SharedGuildWar>(war.PreviousMatchId)) ?? [])
            (war.PreviousMatchId, war.PreviousMatchResultsViewed) = ("", true);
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
            if (activity.PreviousGuildWarActivity is { } last) player.ShowLastSeason(info, last, activity, calendar, guild);
            wars[activity.GuildWarActivityId] = info = New(activity.GuildWarActivityId, DateTimeUTC.FromDateTime(calendar.NextStart));
        }
        var latest = season.Matches.GetValueOrDefault(guild.Info.GuildId);
        if (latest is not null) game.PerformDue(latest);

        var match = calendar.IsMatchTime ? GuildWarDraw.MatchOfToday(activity, calendar, guild, game) : null;
        if (match is not null && match != latest) game.PerformDue(match);
        if (player.ShowLastMatch(info, season, guild)) GuildWarStandings.Settle(calendar.Season, game);
        if (info.CurrentMatch?.MatchId != match) info.CurrentMatch = null;
        info.State = calendar.HasEnded ? GuildWarInfoState.SeasonEnded : calendar.Day < 0 ? GuildWarInfoState.NotStarted : GuildWarInfoState.MatchReady;
        info.ExpectedNextMatchTime = DateTimeUTC.FromDateTime(calendar.NextStart);
        if (match is not null && game.FindShared<SharedGuildWar>(match) is { } running && running.TryJoin(match, player, guild, activity, season))
        {
            running.UpdateNames(game);
            player.Show(match, running);
        }

        info.Positions = activity.FindLeaderboard(game) is { } leaderboard ? GuildWarStandings.Around(player, guild, leaderboard, calendar.Start) : [];
        if (calendar.HasEnded) info.ShowOldFrame(guild, game);
        // Guilds that have had no match have no result either.
        if (calendar.HasEnded && (info.Positions.Count == 0 || player.HasMissed(calendar, guild))) info.SeasonResultsViewed = true;
    }

    /// <summary>
    /// Shows the guild's last season that is over, until the next one is over too, with the places at its end. Members who were away see it as well.
    /// </summary>
    /// <param name="info">What the player knows about an earlier season, if anything.</param>
    private static void ShowLastSeason(this Player player, GuildWarInfo? info, GuildWarActivity last, GuildWarActivity activity, GuildWarCalendar next,
        Guild guild)
    {
        var (game, wars) = (player.Game, player.Profile.GuildWars!);
        wars.Remove(last.GuildWarActivityId, out var shown);
        if (activity.FindLeaderboard(game) is not { } leaderboard
            || game.Standings.FindLastDivisionOf(guild.Info.GuildId, leaderboard, next.Start.UnixSeconds) is not { } division) return;
        var calendar = GuildWarCalendar.Of(division, game.Now);
        if (player.HasMissed(calendar, guild) || (shown is not null && BelongsTo(shown, calendar))) return;
        if (info is null || !BelongsTo(info, calendar)) info = New(last.GuildWarActivityId, DateTimeUTC.FromDateTime(calendar.End));
        player.ShowLastMatch(info, game.FindShared<GuildWarSeason>(calendar.Season), guild);
        (info.ActivityId, info.State, info.CurrentMatch) = (last.GuildWarActivityId, GuildWarInfoState.SeasonEnded, null);
        info.Positions = GuildWarStandings.Around(player, guild, leaderboard, calendar.Start);
        info.ShowOldFrame(guild, game);
        wars[last.GuildWarActivityId] = info;
    }

    /// <summary>The standings of a season that is over show the guild in the frame that it had until then, as its last match has stored it.</summary>
    private static void ShowOldFrame(this GuildWarInfo info, Guild guild, GameState game)
    {
        if (game.FindShared<SharedGuildWar>(info.PreviousMatchId)?.Sides.Find(side => side.Guild?.GuildId == guild.Info.GuildId)?.Guild is not { } old) return;
        foreach (var shown in info.Positions.Values.Select(static position => position.GuildInfo).Where(shown => shown?.GuildId == old.GuildId))
            shown!.FrameAssetId = old.FrameAssetId;
    }

    /// <summary>Offers the result of the guild's last match, if it is over and the player had a place in it; otherwise that of the one before.</summary>
    /// <returns>Whether it is a new one.</returns>
    private static bool ShowLastMatch(this Player player, GuildWarInfo info, GuildWarSeason? season, Guild guild)
    {
        var (game, id) = (player.Game, guild.Info.GuildId);
        var latestId = season?.Matches.GetValueOrDefault(id);
        var latest = game.FindShared<SharedGuildWar>(latestId ?? "");
        // Members who have joined since then can't have been in the match before, so it isn't loaded.
        var previous = latest?.StartTime?.ToDateTime() > guild.Members[player.Id].JoinTime.ToDateTime()
            ? latest.Sides.Find(side => side.Guild?.GuildId == id)?.PreviousMatch : null;
        // The shown match stands in for the one before, which matches of earlier versions don't name.
        foreach (var match in new[] { latestId, previous, info.CurrentMatch?.MatchId })
        {
            if (match is null) continue;
            if (match == info.PreviousMatchId) return false;
            if (game.FindShared<SharedGuildWar>(match) is not { } last || last.EndTime.ToDateTime() > game.Now
                || last.SideOf(player.Id)?.Guild?.GuildId != id) continue;
            (info.PreviousMatchId, info.PreviousMatchResultsViewed) = (match, false);
            return true;
        }
        return false;
    }

    /// <summary>Whether the player has joined the guild only after the season.</summary>
    private static bool HasMissed(this Player player, GuildWarCalendar season, Guild guild) =>
        guild.Members[player.Id].JoinTime.ToDateTime() >= season.End;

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
