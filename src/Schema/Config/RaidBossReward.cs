namespace QV.Config;

public partial class RaidBossReward
{
    /// <summary>Returns the amount for a boss of that level, counted from 0.</summary>
    public double RewardAmountAtLevel(Data data, int level) => RewardBaseAsDouble + Math.Floor(RewardGrowth * MultiplierAt(data, level));

    /// <summary>Returns the amount for that much damage, interpolated between the rows of the objective's curve.</summary>
    public double RewardAmountWithObjectiveCurve(Data data, int level, double damage, string objectiveCurve)
    {
        var (lower, upper) = RaidBoss.ObjectiveCurveIndexForDamage(data, damage, objectiveCurve);
        var span = upper.LevelAsDouble - lower.LevelAsDouble;
        var reached = upper.LevelAsDouble == damage || (span == 0 && damage > upper.LevelAsDouble) ? upper.Multiplier
            : span == 0 ? lower.Multiplier
            : lower.Multiplier + (upper.Multiplier - lower.Multiplier) * ((Math.Min(upper.LevelAsDouble, damage) - lower.LevelAsDouble) / span);
        return RewardBaseAsDouble + Math.Floor(RewardGrowth * (reached + MultiplierAt(data, level)));
    }

    /// <summary>Returns what an objective pays.</summary>
    /// <param name="damage">The player's, for objectives whose rewards grow with it.</param>
    public Profile.Reward For(Data data, RaidBossObjective objective, int level, double damage) => Profile.Reward.FromConfig(RewardType, RewardItemId,
        (long)(string.IsNullOrEmpty(objective.ObjectiveCurveId) ? RewardAmountAtLevel(data, level)
            : RewardAmountWithObjectiveCurve(data, level, damage, objective.ObjectiveCurveId)));

    /// <summary>
    /// Returns what a boss in high-score mode pays in that currency for the damage of one battle. This is the score that leaderboards count.
    /// </summary>
    public static double HsmRewardForDamage(Data data, RaidBoss raidBoss, int level, double damage, string currencyId)
    {
        if (damage == 0) return 0;
        foreach (var (objectiveId, rewardId) in raidBoss.ObjectiveIds.Zip(raidBoss.RewardIds))
        {
            var (objective, rewards) = (data.RaidBossObjectives[objectiveId], data.RaidBossRewards[rewardId]);
            if (objective.Type != RaidBossObjectiveType.HighScore || string.IsNullOrEmpty(objective.ObjectiveCurveId)) continue;
            if (rewards.Find(reward => reward.RewardItemId == currencyId) is { } points)
                return points.RewardAmountWithObjectiveCurve(data, level, damage, objective.ObjectiveCurveId);
        }
        return 0;
    }

    private double MultiplierAt(Data data, int level) => RaidBossCurve.MultiplierAt(data, RewardCurveId, level);
}
