namespace QV.Config;

public partial class RaidBoss : IConfigSetup
{
    private RaidBossActivity? _activity;

    // The price and effect of attacks. They are the boss's own if it has an attack currency, otherwise those of its activity.
    public string DerivedAttackCurrencyId => OfActivity?.BattleEnergyId ?? BattleEnergyId;
    public int DerivedNormalAttackCost => OfActivity?.BattleEnergyCost ?? BattleEnergyCost;
    public int DerivedPowerAttackCost => OfActivity?.PowerAttackEnergyCost ?? PowerAttackEnergyCost;
    public double DerivedPowerAttackDamageMultiplier => OfActivity?.PowerAttackDamageMultiplier ?? PowerAttackDamageMultiplier;

    private RaidBossActivity? OfActivity => string.IsNullOrEmpty(BattleEnergyId) ? _activity : null;

    public void Setup(Data data) => _activity = data.RaidBossActivities.GetValueOrDefault(RaidBossActivityId);

    /// <summary>Returns the two consecutive rows of an objective's curve between which the damage is. Beyond the curve, these are the outermost two.</summary>
    public static (RaidBossCurve Lower, RaidBossCurve Upper) ObjectiveCurveIndexForDamage(Data data, double damage, string objectiveCurve)
    {
        var rows = data.RaidBossCurves[objectiveCurve];
        var upper = 1;
        while (rows[upper].LevelAsDouble < damage && upper < rows.Count - 1) upper++;
        return (rows[upper - 1], rows[upper]);
    }
}
