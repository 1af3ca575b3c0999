using System.Globalization;
using QV.AnalyticsEvents;
using QV.Wire;
using Launch = QV.AnalyticsEvents.Launch;
using Mission = QV.Config.Mission;

namespace QV;

/// <summary>
/// Reports events to the game's own collector. Each belongs to one of three schemas: those of a player, those of the match of
/// a guild war, and those of a launch until the first sign-in.
/// </summary>
public sealed partial class TallixAnalytics : GameAnalyticsModule
{
    private const string MainSchemaId = "com.quorvik.vantorial", GuildWarSchemaId = $"{MainSchemaId}.guildwar", AppLaunchSchemaId = $"{MainSchemaId}.launch";
    private const int NumEntriesPerHistory = 5;

    private Tallix _tallix = null!;
    private string _appLaunchUid = "";
    private bool _enabled;

    private static Config.Data Data => ConfigManager.Data;
    private static Profile.Player? Me => ProfileManager.Player;
    private static string MyId => Me?.BasicInfo?.GamerId ?? "";

    /// <summary>The world or dungeon of a mission; two empty texts for others.</summary>
    private readonly record struct MissionParent(string ParentId, string ParentType);

    public override void Start(Analytics analytics)
    {
        _tallix = analytics.Object.GetOrAdd<Tallix>();
        _tallix.Uid = "";
        _tallix.Init();
        (_appLaunchUid, _enabled) = ($"{Guid.NewGuid()}", true);
        LogAppLaunchEvent(new Launch.AppLaunch());
    }

    // --- Launch

    public override void SetGamerId(string gamerId)
    {
        _tallix.Uid = gamerId;
        LogEvent(new PlayerGamerID { Sto = OriginatingStoreUtil.GetAnalyticsOriginatingStore() });
    }

    public override void FreshInstall() => LogAppLaunchEvent(new Launch.AppFreshInstall());

    public override void AppLaunchAuthSetup() => LogAppLaunchEvent(new Launch.AppAuthSetup());

    public override void AppLaunchAuthRequest() => LogAppLaunchEvent(new Launch.AppAuthRequest());

    public override void AppLaunchAuthSuccess()
    {
        LogAppLaunchEvent(new Launch.AppAuthSuccess());
        _enabled = false;
    }

    /// <summary>Connects the events of the launch with the player.</summary>
    public override void LogLaunchId() => LogEvent(new AppLaunchId { Launchid = _appLaunchUid });

    public override void NetworkError(string url, string? reason, string? details)
    {
        LogEvent(new ErrorNetwork { Url = url, Reason = reason, Details = details });
        LogAppLaunchEvent(new Launch.ErrorNetwork { Url = url, Reason = reason, Details = details });
    }

    public override void ClientError(string? reason, string? details)
    {
        LogEvent(new ErrorClient { Reason = reason, Details = details });
        LogAppLaunchEvent(new Launch.ErrorClient { Reason = reason, Details = details });
    }

    // --- Navigation

    public override void ScreenView(string screenName, string? details, string? detailsTuid, AnalyticsHistory history)
    {
        var view = new AppScreenView { Name = screenName, Details = WithTuid(details, detailsTuid), Tuid = detailsTuid };
        LogEvent(WithHistory(view, history));
    }

    public override void NavigationButtonPress(string fromScreenName, string? fromInfo, string toScreenName, string? toInfo, string? fromTuid, string? toTuid,
        AnalyticsHistory history)
    {
        var press = new NavigationButtonPress
        {
            Details = Pair(fromScreenName, WithTuid(fromInfo, fromTuid)),
            Reason = Pair(toScreenName, WithTuid(toInfo, toTuid)),
            Tuid = fromTuid ?? "",
            Tuid2 = toTuid ?? "",
        };
        LogEvent(WithHistory(press, history));
    }

    // --- What all events share

    private void LogEvent(Record analyticsEvent) => _tallix.LogEvent(analyticsEvent, MainSchemaId, _tallix.Uid);

    private void LogAppLaunchEvent(Record analyticsEvent)
    {
        if (_enabled) _tallix.LogEvent(analyticsEvent, AppLaunchSchemaId, _appLaunchUid);
    }

    private static string? WithTuid(string? info, string? tuid) => string.IsNullOrEmpty(tuid) ? info : string.IsNullOrEmpty(info) ? "tuid" : $"{info}_tuid";

    private static string Pair(string? screen, string? info) =>
        string.IsNullOrEmpty(screen) || string.IsNullOrEmpty(info) ? $"{screen}{info}" : $"{screen}|{info}";

    /// <summary>Adds the last buttons, newest first, in three groups.</summary>
    private static Record WithHistory(Record record, AnalyticsHistory history)
    {
        var buttons = history.NavigationButtonHistorySingles();
        for (var group = 0; group < 3; group++)
            record[$"History{group + 1}"] = string.Join(';', buttons.Skip(group * NumEntriesPerHistory).Take(NumEntriesPerHistory));
        return record;
    }

    /// <summary>The collector's texts are ASCII: writes other characters as \u and their code.</summary>
    private static string Sanitize(string value) =>
        string.Concat(value.Select(static character =>
            character > 127 ? string.Create(CultureInfo.InvariantCulture, $"\\u{(int)character:x4}") : $"{character}"));

    private static MissionParent AddMissionDimensions(Mission? mission)
    {
        var (id, type, gate) = mission?.ParentType switch
        {
            Config.MissionParentType.DungeonQuest when Data.DungeonQuests.GetValueOrDefault(mission.ParentId) is { } quest =>
                (quest.DungeonQuestId, "dungeon", quest.Gate2),
            Config.MissionParentType.Region when Data.Regions.GetValueOrDefault(mission.ParentId) is { } region
                && Data.Worlds.GetValueOrDefault(region.WorldId) is { } world =>
                (world.WorldId, "world", world.Gate2),
            _ => ("", "", null),
        };
        return new(gate is not null && UnlockUtils.GetEventInfo(gate, unionPhases: false) is { } happening ? happening.Format(id) : id, type);
    }
}
