namespace QV.Config;

public partial class RaidBoss : IConfigSetup
{
    private Data? _data;

    public RaidBossActivity? RaidBossActivity { get; private set; }

    /// <summary>The look of the boss, which its skin may change.</summary>
    public HeroAsset? SkinnedHeroAsset { get; private set; }

    /// <summary>Bosses without a priority raise no toasts.</summary>
    public int ToastPriority { get; private set; }

    /// <summary>The series that the boss belongs to.</summary>
    public MultiBoss? MultiBoss { get; private set; }

    // The price and effect of attacks. They are the boss's own if it has an attack currency, otherwise those of its activity.
    public string DerivedAttackCurrencyId => OfActivity?.BattleEnergyId ?? BattleEnergyId;
    public Currency? DerivedAttackCurrency => _data?.Currencies.GetValueOrDefault(DerivedAttackCurrencyId);
    public int DerivedNormalAttackCost => OfActivity?.BattleEnergyCost ?? BattleEnergyCost;
    public int DerivedPowerAttackCost => OfActivity?.PowerAttackEnergyCost ?? PowerAttackEnergyCost;
    public double DerivedPowerAttackDamageMultiplier => OfActivity?.PowerAttackDamageMultiplier ?? PowerAttackDamageMultiplier;

    /// <summary>The offer that sells the attack currency. Empty if none does.</summary>
    public string DerivedAttackCurrencyCardOfferId => OfActivity?.BattleEnergyCardOfferId ?? BattleEnergyCardOfferId ?? "";

    private RaidBossActivity? OfActivity => string.IsNullOrEmpty(BattleEnergyId) ? RaidBossActivity : null;

    public void Setup(Data data)
    {
        _data = data;
        RaidBossActivity = data.RaidBossActivities.GetValueOrDefault(RaidBossActivityId);
        ToastPriority = string.IsNullOrEmpty(RaidBossNotificationId) ? 0 : data.RaidBossNotifications[RaidBossNotificationId].ToastPriority;
        SkinnedHeroAsset = data.HeroAssets.GetValueOrDefault((string.IsNullOrEmpty(SkinId) ? HeroAssetId : data.Skins[SkinId].HeroAssetId) ?? "");
    }

    public void SetMultiBoss(MultiBoss multiBoss) => MultiBoss = multiBoss;

    /// <summary>Returns the two consecutive rows of an objective's curve between which the damage is. Beyond the curve, these are the outermost two.</summary>
    public static (RaidBossCurve Lower, RaidBossCurve Upper) ObjectiveCurveIndexForDamage(Data data, double damage, string objectiveCurve)
    {
        var rows = data.RaidBossCurves[objectiveCurve];
        var upper = 1;
        while (rows[upper].LevelAsDouble < damage && upper < rows.Count - 1) upper++;
        return (rows[upper - 1], rows[upper]);
    }
}
