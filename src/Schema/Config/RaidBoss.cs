namespace QV.Config;

public partial class RaidBoss : IConfigSetup
{
    private RaidBossActivity? _activity;

    /// <summary>Its own, if it has an energy of its own; else that of its activity.</summary>
    public double DerivedPowerAttackDamageMultiplier =>
        string.IsNullOrEmpty(BattleEnergyId) && _activity is { } activity ? activity.PowerAttackDamageMultiplier : PowerAttackDamageMultiplier;

    public void Setup(Data data) => _activity = data.RaidBossActivities.GetValueOrDefault(RaidBossActivityId);
}
