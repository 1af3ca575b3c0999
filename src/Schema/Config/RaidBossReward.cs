namespace QV.Config;

public partial class RaidBossReward
{
    /// <summary>Returns the amount for a boss of that level, counted from 0.</summary>
    public double RewardAmountAtLevel(Data data, int level) => RewardBaseAsDouble + Math.Floor(RewardGrowth * MultiplierAt(data, level));

    /// <summary>Returns the amount for that much damage, interpolated between the rows of the objective's curve.</summary>
    public double RewardAmountWithObjectiveCurve(Data data, int level, double damage, string objectiveCurve)
    {
        var (lower, upper) = RaidBoss.ObjectiveCurveIndexForDamage(data, damage, objectiveCurve);
        var reached = upper.LevelAsDouble == damage
            ? upper.Multiplier
            : lower.Multiplier + (upper.Multiplier - lower.Multiplier) * ((Math.Min(upper.LevelAsDouble, damage) - lower.LevelAsDouble) / (upper.LevelAsDouble - lower.LevelAsDouble));
        return RewardBaseAsDouble + Math.Floor(RewardGrowth * (reached + MultiplierAt(data, level)));
    }

    /// <summary>Returns what an objective pays.</summary>
    /// <param name="damage">The player's, for objectives whose rewards grow with it.</param>
    public Profile.Reward For(Data data, RaidBossObjective objective, int level, double damage) => Profile.Reward.FromConfig(RewardType, RewardItemId,
        (long)(string.IsNullOrEmpty(objective.ObjectiveCurveId) ? RewardAmountAtLevel(data, level) : RewardAmountWithObjectiveCurve(data, level, damage, objective.ObjectiveCurveId)));

    private double MultiplierAt(Data data, int level) => data.RaidBossCurves[RewardCurveId][level].Multiplier;
}
