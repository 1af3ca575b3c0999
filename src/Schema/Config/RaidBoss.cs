namespace QV.Config;

public partial class RaidBoss : IConfigSetup
{
    private RaidBossActivity? _activity;

    /// <summary>The boss's own multiplier if it has its own energy, otherwise that of its activity.</summary>
    public double DerivedPowerAttackDamageMultiplier =>
        string.IsNullOrEmpty(BattleEnergyId) && _activity is { } activity ? activity.PowerAttackDamageMultiplier : PowerAttackDamageMultiplier;

    public void Setup(Data data) => _activity = data.RaidBossActivities.GetValueOrDefault(RaidBossActivityId);
}
