using QV.Config;

namespace QV;

/// <summary>The rewards of a raid boss, and the best results from before the battle.</summary>
public sealed class RaidBossRewardsModel : SceneModel, IStaticLocalizer
{
    private static readonly LocalizedString RAID_BOSS_REWARDS_TITLE_HSM = LocalizedString.Create("RAID_BOSS_REWARDS_TITLE_HSM", "Battle Results");

    public required RaidBossObservable RaidBossObservable { get; init; }
    public long PreviousAllTimeBestScore { get; init; }
    public double PreviousBestDamage { get; init; }
    public long GuildPreviousAllTimeBestScore { get; init; }
    public long GuildPreviousBestScore { get; init; }

    /// <summary>Whether the screen doesn't follow a battle, so that there is no result to compare.</summary>
    public bool UseNoScore { get; init; }

    /// <summary>Whether a new record must still be announced.</summary>
    public bool ShowAllTimeBest { get; set; } = true;

    public override Scene Scene => Scene.RaidBossRewards;

    /// <summary>The name of the treasure that the boss guards.</summary>
    public override string Title => RaidBossObservable.RaidBoss.ConfigRaidBoss is { IsHighScoreMode: false } boss
        ? $"{ConfigManager.Data.RaidBossRarities.GetValueOrDefault(boss.RaidBossRarityId)?.Display}" : $"{RAID_BOSS_REWARDS_TITLE_HSM}";

    public override BackgroundLayout BackgroundLayout =>
        RaidBossObservable.RaidBoss.IsLost ? BackgroundLayout.RaidBossRewardsGrayscaleLayout() : BackgroundLayout.RaidBossRewardsLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => $"RAIDBOSSREWARDS_{RaidBossObservable.RaidBoss.Id}";
    public override string AnalyticsDetails => RaidBossObservable.RaidBoss.AnalyticsSerializeRaidBossListEntry();
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;

    /// <summary>The screen shows the gained experience itself.</summary>
    public override Interruptions Interruptions => Interruptions.All & ~Interruptions.XpToasts;

    /// <summary>A new release may have removed the boss.</summary>
    public override bool IsOver => !ConfigManager.Data.RaidBosses.ContainsKey(RaidBossObservable.RaidBoss.ConfigId);
}
