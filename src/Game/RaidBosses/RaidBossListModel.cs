using QV.Config;

namespace QV;

/// <summary>The player's raid bosses of one activity.</summary>
public sealed class RaidBossListModel(string raidBossActivityId) : SceneModel
{
    private RaidBossActivity? _activity;

    public string RaidBossActivityId => raidBossActivityId;

    /// <summary>If a new release has removed the activity while its list is open, the former one.</summary>
    public RaidBossActivity RaidBossActivity => _activity = ConfigManager.Data.RaidBossActivities.GetValueOrDefault(raidBossActivityId) ?? _activity!;

    /// <summary>The rows in the order of the list. They stay while another screen covers it.</summary>
    public List<RaidBossListRow> RaidBossRows { get; set; } = [];

    /// <summary>The boss that was opened last. It stays in the list.</summary>
    public RaidBossObservable? SelectedRaidBoss { get; set; }

    public override Scene Scene => Scene.RaidBossList;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override string Title => $"{RaidBossActivity.Display}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndCurrencies;
    public override string NavigationBarContext => $"RAID_BOSS_LIST_{raidBossActivityId}";
    public override string AnalyticsDetails => raidBossActivityId;

    /// <summary>Whether none of the activity's events is active, not even its preview or recap.</summary>
    public override bool IsOver =>
        !ConfigManager.Data.RaidBossActivities.TryGetValue(raidBossActivityId, out var activity) || new ActivityState(activity.Gate2).Event is null;

    [Place("RaidBossList")]
    public static SceneModel? ForActivity(string id) => ConfigManager.Data.RaidBossActivities.ContainsKey(id) ? new RaidBossListModel(id) : null;
}
