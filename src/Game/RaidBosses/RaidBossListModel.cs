using QV.Config;

namespace QV;

/// <summary>The player's raid bosses of one activity.</summary>
public sealed class RaidBossListModel(string raidBossActivityId) : SceneModel
{
    public RaidBossActivity RaidBossActivity => ConfigManager.Data.RaidBossActivities[raidBossActivityId];

    public override Scene Scene => Scene.RaidBossList;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override string Title => $"{RaidBossActivity.Display}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => $"RAID_BOSS_LIST_{raidBossActivityId}";
    public override string AnalyticsDetails => raidBossActivityId;

    [Place("RaidBossList")]
    public static SceneModel? ForActivity(string id) => ConfigManager.Data.RaidBossActivities.ContainsKey(id) ? new RaidBossListModel(id) : null;
}
