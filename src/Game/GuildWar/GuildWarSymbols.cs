using QV.Config;
using QV.Profile;
using static QV.Config.TemplateSymbolType;

namespace QV;

/// <summary>The symbols ("guildwar.name") with which configured views describe a season of guild wars and its current match.</summary>
internal static class GuildWarSymbols
{
    private const string NoPosition = "--", Nothing = "0";

    private static Data Data => ConfigManager.Data;

    /// <param name="info">Null without a guild, or if the activity doesn't run.</param>
    public static IEnumerable<(TemplateSymbolType Type, string Name, string Value)> Of(GuildWarInfo? info)
    {
        var (match, guild, activity) = (info?.CurrentMatch, ProfileManager.Player is { InGuild: true } player ? player.GuildInfo : null, info?.ConfigActivity);
        var (isOver, previous) = (info?.State == GuildWarInfoState.SeasonEnded, info?.PreviousGuildWarInfo);
        var currency = Data.GuildLeaderboards.GetValueOrDefault(activity?.GuildLeaderboardId ?? "")?.PointCurrencyId ?? "";
        var place = info is null || guild is null ? -1 : GuildWarUtils.PlaceOf(info);
        return
        [
            Flag("inguild", guild is not null),
            Flag("match.active", match is not null),
            (TemplateSymbolType.GuildLeaderboard, "guildLeaderboardId", activity?.GuildLeaderboardId ?? ""),
            (AsyncCurrencyIconSmall, "trophyCurrencyId", currency),
            .. OfGuild("ours", match?.MyGuild ?? guild),
            .. OfGuild("theirs", match?.EnemyGuild, noTag: Nothing),
            (TemplateSymbolType.String, "ours.killCount", Number(match?.MyGuildKillCount ?? 0)),
            (TemplateSymbolType.String, "theirs.killCount", Number(match?.EnemyGuildKillCount ?? 0)),
            (TemplateSymbolType.String, "ours.trophiesEarned", TrophiesOf(guild ?? match?.MyGuild, info)),
            (TemplateSymbolType.String, "theirs.trophiesEarned", TrophiesOf(match?.EnemyGuild, info)),
            (TemplateSymbolType.String, "ours.leaderboardPosition", place < 0 ? NoPosition : Number(place + 1)),
            Flag("widget.previousmatch.visible", info is { PreviousMatchId: not "" }),
            (TemplateSymbolType.GuildWarMatch, "previousmatch.matchId", info?.PreviousMatchId ?? ""),
            Flag("widget.previousseason.visible", isOver || (previous is not null && IsAnnounced(activity!))),
            (TemplateSymbolType.GuildWarActivity, "previousseason.activityId", (isOver ? info : previous)?.ActivityId ?? ""),
            (TemplateSymbolType.GuildWarActivity, "season.activityId", info?.ActivityId ?? ""),
            Flag("season.notstarted", info is null or { State: GuildWarInfoState.NotStarted }),
            Flag("season.ended", isOver),
            Flag("season.resultsviewed", info is { SeasonResultsViewed: true }),
        ];
    }

    /// <param name="side">"ours" or "theirs".</param>
    /// <param name="guild">Null for none, which has an empty emblem.</param>
    public static IEnumerable<(TemplateSymbolType Type, string Name, string Value)> OfGuild(string side, GuildInfo? guild, string noTag = "") =>
    [
        (AsyncSprite, $"{side}.guild.emblemImageAssetId",
            Data.GuildEmblems.GetValueOrDefault(guild?.GuildEmblemId ?? Data.GuildSettings.NoEmblemId)?.ImageAssetId ?? ""),
        (AsyncSprite, $"{side}.guild.frameImageAssetId", guild?.FrameAssetId ?? Data.GuildSettings.NoGuildDefaultFrameAssetId),
        (TemplateSymbolType.String, $"{side}.guild.display", guild?.Display ?? ""),
        (TemplateSymbolType.String, $"{side}.guild.tag", guild?.DisplayTag ?? noTag),
    ];

    public static (TemplateSymbolType Type, string Name, string Value) Flag(string name, bool isSet) => (TemplateSymbolType.Flag, name, isSet ? "YES" : "");

    public static string Number(long number) => Util.Format("{0:N0}", number);

    private static string TrophiesOf(GuildInfo? guild, GuildWarInfo? info) =>
        guild is null || info?.ConfigActivity is null ? Nothing : Number(guild.GetGuildWarLeaderboardScore(Data, info.ActivityId));

    /// <summary>Whether the season hasn't begun, so that the last one is still of interest.</summary>
    private static bool IsAnnounced(GuildWarActivity activity) =>
        UnlockUtils.GetEventInfo(activity.EventIds, activity.EventPhases, unionPhases: false) is null or { Phase: EventPhase.Preview };
}
