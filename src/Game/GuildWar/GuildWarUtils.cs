using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Decisions about a season of guild wars that several screens share.</summary>
public static class GuildWarUtils
{
    public enum ResultType { Match, Season }

    /// <param name="MatchId">Empty for the result of a season.</param>
    public readonly record struct ResultInfo(ResultType ResultType, string ActivityId, string MatchId);

    /// <summary>Whether the player's guild has too few members for its next match. The match begins as soon as it has enough.</summary>
    public static bool IsGuildTooSmall => ProfileManager.Player?.GuildMembers is { Count: < GuildWarActivity.SmallestGuild };

    /// <inheritdoc cref="GetUnviewedResult(GuildWarInfo)"/>
    public static ResultInfo? GetUnviewedResult(string activityId) =>
        ProfileManager.Player?.GuildWars?.GetValueOrDefault(activityId) is { } info ? GetUnviewedResult(info) : null;

    /// <summary>
    /// Returns the result that the player still has to see: first that of the last match, then that of the season, unless the guild
    /// has no place in it.
    /// </summary>
    public static ResultInfo? GetUnviewedResult(GuildWarInfo info)
    {
        var match = !info.PreviousMatchResultsViewed && info.PreviousMatchId != ""
            ? new ResultInfo(ResultType.Match, info.ActivityId, info.PreviousMatchId)
            : (ResultInfo?)null;
        return info.State switch
        {
            GuildWarInfoState.SeasonEnded => match
                ?? (info.SeasonResultsViewed || PlaceOf(info) < 0 ? null : new(ResultType.Season, info.ActivityId, "")),
            GuildWarInfoState.MatchReady when ServerTimeManager.Instance.GetUTC() < (info.CurrentMatch?.EndTime ?? info.ExpectedNextMatchTime).ToDateTime() =>
                match,
            _ => null,
        };
    }

    /// <summary>Returns the screen with the result that the player still has to see, or null.</summary>
    public static SceneModel? ModelForUnviewedResult(string activityId) => GetUnviewedResult(activityId) switch
    {
        { ResultType: ResultType.Match } result => new GuildWarMatchResultModel(activityId, result.MatchId),
        { ResultType: ResultType.Season } => new GuildWarSeasonResultModel(activityId),
        _ => null,
    };

    /// <summary>
    /// Returns when the next match begins, or null if the player has no season. The client's clock can be slightly behind the server's, so the
    /// current match may not have started yet.
    /// </summary>
    public static DateTime? StartOfNextMatch(GuildWarInfo? info) =>
        info?.CurrentMatch is { } match && ServerTimeManager.Instance.GetUTC() < match.StartTime.ToDateTime() ? match.StartTime.ToDateTime()
            : info?.ExpectedNextMatchTime.ToDateTime();

    /// <summary>
    /// Whether the map shows the season. Its results hide the next season until the player has seen them.
    /// </summary>
    public static bool IsVisible(GuildWarActivity activity) => activity.GuildWarInfo is { } info && PreviousVisibleGuildWarInfoFromInfo(info) is null
        && !(info.SeasonResultsViewed && NextVisibleGuildWarInfoFromInfo(info) is not null);

    /// <summary>Returns the nearest earlier season whose results the player hasn't seen, or null.</summary>
    public static GuildWarInfo? PreviousVisibleGuildWarInfoFromInfo(GuildWarInfo? info) =>
        OpenSeasons(info, static activity => activity.PreviousGuildWarActivity).FirstOrDefault(static other => !other.SeasonResultsViewed);

    /// <summary>Returns the nearest later season whose results the player hasn't seen, or else the latest one. Null if there is none.</summary>
    public static GuildWarInfo? NextVisibleGuildWarInfoFromInfo(GuildWarInfo? info)
    {
        var seasons = OpenSeasons(info, static activity => activity.NextGuildWarActivity).ToList();
        return seasons.Find(static other => !other.SeasonResultsViewed) ?? seasons.LastOrDefault();
    }

    /// <summary>Whether a season runs, or is announced. A season whose results the player has seen is neither.</summary>
    /// <param name="current">Whether to ask for running seasons.</param>
    /// <param name="upcoming">Whether to ask for announced seasons.</param>
    public static bool IsCurrentOrUpcoming(GuildWarInfo info, bool current, bool upcoming, DateTime now)
    {
        var events = info.ConfigActivity?.EventIds ?? [];
        return UnlockUtils.GetEventInfo(events, EventPhases.PreviewMainRecap, unionPhases: false) is null
            ? upcoming && now <= UnlockUtils.FindForwardEvent(events, EventPhases.PreviewMainRecap, unionPhases: true)
            : current && (info.State != GuildWarInfoState.SeasonEnded || GetUnviewedResult(info) is not null);
    }

    /// <summary>Returns the running and announced seasons, or the past ones if neither is asked for.</summary>
    public static List<GuildWarInfo> GetSortedProfileGuildWarInfos(bool current, bool upcoming, DateTime now) =>
        Sort((ProfileManager.Player?.GuildWars?.Values ?? []).Where(info =>
            current || upcoming ? IsCurrentOrUpcoming(info, current, upcoming, now) : !IsCurrentOrUpcoming(info, true, true, now)),
            static info => info.ConfigActivity!);

    /// <summary>Returns the ids of all seasons, the running ones first.</summary>
    public static List<string> DebugGetSortedActivityIds() =>
        Sort(ConfigManager.Data.GuildWarActivities.Values, static activity => activity).ConvertAll(static activity => activity.GuildWarActivityId);

    /// <summary>Returns the place of the player's guild from 0, or -1.</summary>
    public static int PlaceOf(GuildWarInfo info) =>
        info.Positions.Where(static entry => entry.Value.GuildInfo?.GuildId == ProfileManager.Player?.GuildInfo?.GuildId).Select(static entry => entry.Key)
            .DefaultIfEmpty(-1).First();

    /// <summary>Returns the frame that the player's guild has won with its place in a season.</summary>
    public static string FrameOf(GuildWarInfo? info) =>
        info?.ConfigActivity is { } activity && PlaceOf(info) is >= 0 and var place
            && RibbonAt(activity, place) is { RewardFrameAssetId: { Length: > 0 } frame } ? frame : ConfigManager.Data.GuildSettings.DefaultFrameAssetId;

    /// <summary>Returns the group that a place in a season belongs to, in the league of the player's guild.</summary>
    /// <param name="place">From 0; -1 for none, which belongs to the lowest group.</param>
    public static GuildLeaderboardRibbon? RibbonAt(GuildWarActivity activity, int place)
    {
        var id = activity.GuildLeaderboardId;
        var league = GuildLeaderboardUtils.GetProfileLeaderboard(id, ProfileManager.Player)?.GuildLeaderboardLeagueId;
        var leaderboard = ConfigManager.Data.GuildLeaderboards.GetValueOrDefault(id);
        return (leaderboard?.Leagues?.GetValueOrDefault(league ?? "") ?? leaderboard?.BottomLeague)?.RibbonForPosition(place);
    }

    /// <summary>Returns the screen with all guilds of a season.</summary>
    public static GuildLeaderboardSceneModel ModelForStandings(GuildWarActivity activity) =>
        ModelForStandings(activity.GuildLeaderboardId, activity.GuildWarActivityId!);

    public static GuildLeaderboardSceneModel ModelForStandings(string leaderboardId, string activityId)
    {
        var model = GuildLeaderboardSceneModel.LeaderboardByGuild(leaderboardId, GuildLeaderboardSceneModel.OwnGuildId);
        model.GuildWarActivityId = activityId;
        return model;
    }

    /// <summary>Chooses the three guilds to show. The player's guild is in the middle, also if it is the first or the last.</summary>
    /// <param name="positions">By place from 0, possibly with gaps.</param>
    /// <returns>The places, or -1 where there is none.</returns>
    public static List<int> ArrangePlaces(IReadOnlyDictionary<int, GuildLeaderboardPositionInfo> positions, string ownGuildId)
    {
        var places = positions.Keys.Order().ToList();
        var own = places.FindIndex(place => positions[place].GuildInfo?.GuildId == ownGuildId);
        while (places.Count < 3) places.Add(-1);
        if (own <= 0) return [places[1], places[0], places[2]];
        if (own == places.Count - 1) return [places[^3], places[^1], places[^2]];
        return places[(own - 1)..(own + 2)];
    }

    /// <summary>Returns the seasons along a chain that the player takes part in.</summary>
    private static IEnumerable<GuildWarInfo> OpenSeasons(GuildWarInfo? info, Func<GuildWarActivity, GuildWarActivity?> next)
    {
        for (var activity = info?.ConfigActivity; activity is not null && next(activity) is { } other; activity = other)
            if (other.GuildWarInfo is { } season && UnlockUtils.GetEventInfo(other.EventIds, other.EventPhases, unionPhases: false) is not null)
                yield return season;
    }

    private static List<T> Sort<T>(IEnumerable<T> seasons, Func<T, GuildWarActivity> activityOf) =>
    [
        .. from season in seasons
           let events = activityOf(season).EventIds
           let phase = UnlockUtils.GetEventInfo(events, EventPhases.PreviewMainRecap, unionPhases: false)
           orderby phase is null, phase?.StartTime ?? UnlockUtils.FindForwardEvent(events, EventPhases.PreviewMainRecap, unionPhases: false)
           select season,
    ];
}
