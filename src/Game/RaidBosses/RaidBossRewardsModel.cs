namespace QV;

/// <summary>What a raid boss has brought, beside the best results from before the battle.</summary>
public sealed class RaidBossRewardsModel : SceneModel
{
    public required RaidBossObservable RaidBossObservable { get; init; }
    public long PreviousAllTimeBestScore { get; init; }
    public double PreviousBestDamage { get; init; }
    public long GuildPreviousAllTimeBestScore { get; init; }
    public long GuildPreviousBestScore { get; init; }

    public override Scene Scene => Scene.RaidBossRewards;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;

    /// <summary>The screen shows the gained experience itself.</summary>
    public override Interruptions Interruptions => Interruptions.All & ~Interruptions.XpToasts;
}
