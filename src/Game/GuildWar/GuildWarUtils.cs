using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Decisions about a season of guild wars that several screens share.</summary>
public static class GuildWarUtils
{
    public enum ResultType { Match, Season }

    /// <param name="MatchId">Empty for the result of a season.</param>
    public readonly record struct ResultInfo(ResultType ResultType, string ActivityId, string MatchId);

    /// <inheritdoc cref="GetUnviewedResult(GuildWarInfo)"/>
    public static ResultInfo? GetUnviewedResult(string activityId) =>
        ProfileManager.Player?.GuildWars?.GetValueOrDefault(activityId) is { } info ? GetUnviewedResult(info) : null;

    /// <summary>Returns the result that the player still has to see: first that of the last match, then that of the season.</summary>
    public static ResultInfo? GetUnviewedResult(GuildWarInfo info)
    {
        var match = !info.PreviousMatchResultsViewed && info.PreviousMatchId != ""
            ? new ResultInfo(ResultType.Match, info.ActivityId, info.PreviousMatchId)
            : (ResultInfo?)null;
        return info.State switch
        {
            GuildWarInfoState.SeasonEnded => match ?? (info.SeasonResultsViewed ? null : new(ResultType.Season, info.ActivityId, "")),
            GuildWarInfoState.MatchReady when ServerTimeManager.Instance.GetUTC() < (info.CurrentMatch?.EndTime ?? info.ExpectedNextMatchTime).ToDateTime() =>
                match,
            _ => null,
        };
    }

    /// <summary>Returns the screen with the result that the player still has to see, or null.</summary>
    public static SceneModel? ModelForUnviewedResult(string activityId) => GetUnviewedResult(activityId) switch
    {
        { ResultType: ResultType.Match } result => new GuildWarMatchResultModel(activityId, result.MatchId),
        { ResultType: ResultType.Season } when PlaceOf(ProfileManager.Player!.GuildWars![activityId]) >= 0 => new GuildWarSeasonResultModel(activityId),
        _ => null,
    };

    /// <summary>Returns the place of the player's guild from 0, or -1.</summary>
    public static int PlaceOf(GuildWarInfo info) =>
        info.Positions.Where(static entry => entry.Value.GuildInfo?.GuildId == ProfileManager.Player?.GuildInfo?.GuildId).Select(static entry => entry.Key)
            .DefaultIfEmpty(-1).First();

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

    /// <summary>Shows the emblem of a guild, or the one for none.</summary>
    public static void ShowEmblem(this AsyncImage image, GuildInfo? guild)
    {
        var data = ConfigManager.Data;
        var emblem = data.GuildEmblems.GetValueOrDefault(guild?.GuildEmblemId is { Length: > 0 } id ? id : data.GuildSettings.NoEmblemId);
        image.Setup(data.Assets.GetValueOrDefault(emblem?.ImageAssetId ?? ""));
    }
}
