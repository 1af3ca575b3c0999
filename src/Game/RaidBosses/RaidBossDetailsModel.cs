namespace QV;

/// <summary>A raid boss that the player can attack.</summary>
public sealed class RaidBossDetailsModel : SceneModel
{
    public required RaidBossObservable RaidBossInstance { get; init; }

    /// <summary>The scrolls for the next battle. Created when the screen is first shown, and shared with the screens that it opens.</summary>
    public ScrollEquipUtil? ScrollUtil { get; set; }

    public override Scene Scene => Scene.RaidBossDetails;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override string Title => RaidBossInstance.RaidBoss.Display;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => $"RAID_BOSS_{RaidBossInstance.RaidBoss.Id}";
    public override string AnalyticsDetails => RaidBossInstance.RaidBoss.Id;
}
