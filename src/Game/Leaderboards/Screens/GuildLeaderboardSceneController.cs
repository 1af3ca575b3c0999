using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol.Leaderboard;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the division of the player's guild, the top league, and what each member has scored.</summary>
public sealed class GuildLeaderboardSceneController
    : StandingsSceneController<GuildLeaderboardSceneModel, GuildLeaderboardFetchResponse, GuildLeaderboardPositionInfo>
{
    private const string InfoButton = "map/infoButton";

    private static readonly LocalizedString
        GUILDLEADERBOARD_TOPGUILDS = LocalizedString.Create("GUILDLEADERBOARD_TOPGUILDS", "TOP GUILDS"),
        GUILDLEADERBOARD_YOURGUILD = LocalizedString.Create("GUILDLEADERBOARD_YOURGUILD", "YOUR GUILD"),
        GUILD_WAR_OVERVIEW_NAVBAR_PREVIEW_FORMAT = LocalizedString.Create("GUILD_WAR_OVERVIEW_NAVBAR_PREVIEW_FORMAT", "War Starts: {0}"),
        GUILD_WAR_OVERVIEW_NAVBAR_MAIN_FORMAT = LocalizedString.Create("GUILD_WAR_OVERVIEW_NAVBAR_MAIN_FORMAT", "War Ends: {0}"),
        GUILD_WAR_OVERVIEW_NAVBAR_ENDED = LocalizedString.Create("GUILD_WAR_OVERVIEW_NAVBAR_ENDED", "War Ended");

    private ObjectPool? _memberRows;

    /// <summary>Shown in place of members who have scored.</summary>
    [Set] public required SceneObject NoYourGuildText { get; init; }

    /// <summary>Shown in place of the points of members during a guild war.</summary>
    [Set] public required Picture GuildWarKillIcon { get; init; }

    private bool IsForGuildWar => Model.GuildWarActivityId != "";

    protected override StandingsSource<GuildLeaderboardFetchResponse, GuildLeaderboardPositionInfo>? OwnSource => Model.YourGuildLeagueDataSource;
    protected override StandingsSource<GuildLeaderboardFetchResponse, GuildLeaderboardPositionInfo>? TopSource => Model.TopLeagueDataSource;
    protected override string RowTemplate => "leaderboards/guild";

    public override SceneModel DebugSceneModel() => GuildLeaderboardSceneModel.Open(ConfigManager.Data.GuildLeaderboards.GetAt(0).Key)!;

    /// <summary>The player may have joined or left a guild while other screens were open.</summary>
    public override IEnumerator SetupAssetDependencies()
    {
        Model.UpdateWithGuildId(GuildLeaderboardSceneModel.OwnGuildId);
        return base.SetupAssetDependencies();
    }

    public override IEnumerator SetupLayout()
    {
        yield return base.SetupLayout();
        if (IsForGuildWar) CountDownGuildWar();
        if (Model.Leaderboard.LeagueIds.Length < 2) yield break;
        NavigationBar.RightContainer.Make(InfoButton).Need<DarkenButton>().Setup(_ =>
            SceneManager.Instance.PushScene(new GuildLeaderboardLeagueRewardsSceneModel(Model.Leaderboard.LeaderboardId)));
    }

    protected override void OnDestroyed()
    {
        _memberRows?.Destroy();
        base.OnDestroyed();
    }

    protected override string TitleOf(LeaderboardTab tab) => tab switch
    {
        LeaderboardTab.Members => $"{GUILDLEADERBOARD_YOURGUILD}",
        LeaderboardTab.TopLeague when Model.IsSingleLeague => $"{GUILDLEADERBOARD_TOPGUILDS}",
        _ => base.TitleOf(tab),
    };

    protected override IEnumerator Load(LeaderboardTab tab) => tab == LeaderboardTab.Members ? Model.FetchMembers() : base.Load(tab);

    protected override IEnumerable<ITableDataSourceSectionProvider> FindOtherSections(LeaderboardTab tab)
    {
        if (tab != LeaderboardTab.Members) return [];
        if (Model.Members is not { Count: > 0 } members) return [new ObjectSection(EmptyPanel) { Item = NoYourGuildText }];
        _memberRows ??= ObjectPool.Of("leaderboards/player", EmptyPanel);
        return [new RowSection(members.Count, _memberRows, (row, index) => SetupMember(row, members[index], index))];
    }

    protected override TableRect.IndexPath FindOwnRow(LeaderboardTab tab) =>
        tab == LeaderboardTab.Members && Model.Members!.FindIndex(IsOwn) is >= 0 and var index ? new(0, index) : TableRect.IndexPath.None;

    protected override Action? PressOf(GuildLeaderboardPositionInfo row) =>
        row.GuildInfo is { } guild && guild.GuildId != Model.GuildId ? () => OnGuildPositionItemPressed(guild) : null;

    protected override void OpenRewards(string leaderboardId, string leagueId, string? ribbonId) =>
        SceneManager.Instance.PushScene(new GuildLeaderboardRewardsSceneModel(leaderboardId, leagueId, ribbonId));

    /// <summary>The bar at the top counts down the war instead of the leaderboard's event.</summary>
    private void CountDownGuildWar()
    {
        if (ProfileManager.Player.GuildWars?.GetValueOrDefault(Model.GuildWarActivityId) is not { } war) return;
        var activity = ConfigManager.Data.GuildWarActivities[war.ActivityId];
        var now = ServerTimeManager.Instance.GetUTC();
        var (text, end) = war.State switch
        {
            GuildWarInfoState.NotStarted => (GUILD_WAR_OVERVIEW_NAVBAR_PREVIEW_FORMAT, war.ExpectedNextMatchTime.ToDateTime()),
            GuildWarInfoState.MatchReady => (GUILD_WAR_OVERVIEW_NAVBAR_MAIN_FORMAT,
                UnlockUtils.GetEventInfo(activity.EventIds, activity.EventPhases, unionPhases: false)?.EndTime ?? now),
            _ => (GUILD_WAR_OVERVIEW_NAVBAR_ENDED, now.AddSeconds(5)),
        };
        foreach (var timer in EventInfoBanner.Object.GetAllBelow<EventInfoTimer>(inactiveToo: true))
        {
            timer.FormatTimer = false;
            timer.Object.Need<CountdownTimerDisplay>().FormatString = $"{text}";
        }
        EventInfoBanner.Setup(new EventInfo { Phase = EventPhase.Main, StartTime = now, MainStartTime = now, MainEndTime = end, EndTime = end });
    }

    private static bool IsOwn(LeaderboardPositionInfo member) =>
        member.Player is { } player && player.GamerId == ProfileManager.Player?.BasicInfo?.GamerId;

    private void SetupMember(SceneObject row, LeaderboardPositionInfo member, int index)
    {
        var view = row.Need<LeaderboardPositionInfoView>();
        view.Leaderboard = IsForGuildWar ? null : Model.Leaderboard;
        view.League = null;
        view.Position = index;
        view.TotalPositions = -1;
        view.Setup(member, AssetLoader, []);
        var isOwn = IsOwn(member);
        if (OwnSource?.League?.AllRibbons.FirstOrDefault() is { } ribbon)
        {
            var color = Util.StringToColor(isOwn ? ribbon.PlayerRibbonColor : ribbon.RibbonColor);
            foreach (var mark in row.GetAllBelow<GuildLeaderboardSoloBannerImage>(inactiveToo: true)) AsyncImage.Recolor(mark.Object.Need<Drawable>(), color);
        }
        foreach (var mark in row.GetAllBelow<GuildLeaderboardSoloBannerCurrencyImage>(inactiveToo: true))
        {
            if (!IsForGuildWar) continue;
            var icon = mark.Object.Need<Image>();
            icon.Picture = GuildWarKillIcon;
            // It is transparent without a currency.
            DarkenButton.Recolor(icon, Color.White);
        }
        var button = row.Need<DarkenButton>();
        button.Reset();
        button.Enabled = member.Player is not null && !isOwn;
        if (button.Enabled) button.Setup(OnPositionItemPressed, member.Player);
    }

    private void OnGuildPositionItemPressed(GuildInfo info)
    {
        LogPress(QV.Scene.GuildDetails, Analytics.SerializedGuildInfo(info));
        SceneManager.Instance.PushScene(GuildDetailsSceneModel.ViewLeaderboardGuild(info, []));
    }

    private void OnPositionItemPressed(object? member)
    {
        var info = (SocialBasicInfo)member!;
        LogPress(QV.Scene.PlayerProfile, "View", info.GamerId);
        SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(info));
    }

    private void LogPress(Scene to, string info, string gamerId = "") =>
        Analytics.Instance.GuildNavigation(QV.Scene.GuildLeaderboard, to, info, gamerId, fromInfo: Model.Leaderboard.LeaderboardId);
}
