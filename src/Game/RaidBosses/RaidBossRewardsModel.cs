namespace QV;

/// <summary>The rewards of a raid boss, and the best results from before the battle.</summary>
public sealed class RaidBossRewardsModel : SceneModel
{
    public required RaidBossObservable RaidBossObservable { get; init; }
    public long PreviousAllTimeBestScore { get; init; }
    public double PreviousBestDamage { get; init; }
    public long GuildPreviousAllTimeBestScore { get; init; }
    public long GuildPreviousBestScore { get; init; }

    public override Scene Scene => Scene.RaidBossRewards;
    public override string Title => RaidBossObservable.RaidBoss.Display;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => $"RAIDBOSSREWARDS_{RaidBossObservable.RaidBoss.Id}";
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;

    /// <summary>The screen shows the gained experience itself.</summary>
    public override Interruptions Interruptions => Interruptions.All & ~Interruptions.XpToasts;
}
