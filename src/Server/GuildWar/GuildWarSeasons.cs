using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>The seasons of guild wars, as a member of a guild sees them.</summary>
public static class GuildWarSeasons
{
    /// <summary>Updates the player's guild wars, and draws the match of today if the guild has none yet.</summary>
    public static void UpdateGuildWars(this Player player)
    {
        var game = player.Game;
        foreach (var activity in game.Config.GuildWarActivities.Values)
        {
            if (player.FindGuild() is not { } guild) player.Profile.GuildWars?.Remove(activity.GuildWarActivityId);
            else if (GuildWarCalendar.At(activity, game) is { } calendar) player.Update(activity, calendar, guild);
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
        if (!wars.TryGetValue(activity.GuildWarActivityId, out var info) || !BelongsTo(info, calendar, guild))
            wars[activity.GuildWarActivityId] = info = New(activity.GuildWarActivityId, DateTimeUTC.FromDateTime(calendar.NextStart));
        if (season.Matches.GetValueOrDefault(guild.Info.GuildId) is { } latest) game.PerformDue(latest);

        var match = calendar.IsMatchTime ? GuildWarDraw.MatchOfToday(activity, calendar, guild, game) : null;
        if (info.CurrentMatch is { } shown && shown.MatchId != match)
            (info.PreviousMatchId, info.PreviousMatchResultsViewed, info.CurrentMatch) = (shown.MatchId, false, null);
        info.State = calendar.HasEnded ? GuildWarInfoState.SeasonEnded : calendar.Day < 0 ? GuildWarInfoState.NotStarted : GuildWarInfoState.MatchReady;
        info.ExpectedNextMatchTime = DateTimeUTC.FromDateTime(calendar.NextStart);
        if (match is not null && game.FindShared<SharedGuildWar>(match) is { } running && running.TryJoin(match, player, guild, activity, season))
            player.Show(match, running);

        info.Positions = GuildWarStandings.Around(guild, calendar, game);
        // Guilds that have had no match have no result either.
        if (info.State == GuildWarInfoState.SeasonEnded && info.PreviousMatchId == "") info.SeasonResultsViewed = true;
    }

    private static GuildWarInfo New(string activity, DateTimeUTC nextMatch) =>
        new(activity, GuildWarInfoState.NotStarted, nextMatch, "", previousMatchResultsViewed: true, seasonResultsViewed: false, []);

    /// <summary>Whether what the player knows is about this season and guild. Ids of matches begin with that of their season.</summary>
    private static bool BelongsTo(GuildWarInfo info, GuildWarCalendar calendar, Guild guild)
    {
        if (info.CurrentMatch is { } match && match.MyGuild.GuildId != guild.Info.GuildId) return false;
        var latest = info.CurrentMatch?.MatchId ?? info.PreviousMatchId;
        return latest == ""
            ? info.State != GuildWarInfoState.SeasonEnded || calendar.HasEnded
            : latest.StartsWith($"{calendar.Season}/", StringComparison.Ordinal);
    }
}
