namespace QV;

/// <summary>A raid boss that the player can attack, or the current one of a series.</summary>
public sealed class RaidBossDetailsModel : SceneModel
{
    /// <summary>Replaced when the next boss of a series follows.</summary>
    public required RaidBossObservable RaidBossInstance { get; set; }

    /// <summary>Whether the other bosses of the series are listed.</summary>
    public bool AccordionExpanded { get; set; } = true;

    /// <summary>Whether the box for calling friends was checked when the screen was left. Null if it had none.</summary>
    public bool? IsRallyChecked { get; set; }

    /// <summary>The scrolls for the next battle. Created when the screen is first shown, and shared with the screens that it opens.</summary>
    public ScrollEquipUtil? ScrollUtil { get; set; }

    public override Scene Scene => Scene.RaidBossDetails;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override string Title => RaidBossInstance.RaidBoss.Display;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => $"RAIDBOSSDETAILS_{RaidBossInstance.RaidBoss.MultiBossParentId}";
    public override string AnalyticsDetails => RaidBossInstance.RaidBoss.AnalyticsSerializeRaidBossListEntry();

    /// <summary>A new release may have removed the boss.</summary>
    public override bool IsOver => !ConfigManager.Data.RaidBosses.ContainsKey(RaidBossInstance.RaidBoss.ConfigId);
}
