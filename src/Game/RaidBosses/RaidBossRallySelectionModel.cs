namespace QV;

/// <summary>Selects the friends and guild mates to call to a raid boss.</summary>
public sealed class RaidBossRallySelectionModel : SceneModel
{
    public required RaidBossObservable RaidBossObservable { get; init; }

    /// <summary>The attack that follows the call, or null.</summary>
    public RaidBossAttack? RaidBattleInfo { get; init; }

    /// <summary>The order and the filters of the list. Null until the screen is first laid out.</summary>
    public CardFilterSpec? HeroSortSpec { get; set; }

    public override Scene Scene => Scene.RaidBossRallySelection;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => $"RAIDBOSSRALLYSELECTION{RaidBossObservable.RaidBoss.Id}";
    public override string AnalyticsDetails => RaidBossObservable.RaidBoss.AnalyticsSerializeRaidBossListEntry();
}
