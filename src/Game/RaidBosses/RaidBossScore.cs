using QV.Config;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>The progress against a boss in high-score mode: how much damage was done, and what the next goal takes.</summary>
/// <param name="Reached">The number of goals that the damage has reached.</param>
/// <param name="Target">The damage for the next goal. The last goal stays the target when it is reached.</param>
/// <param name="Previous">The damage of the last goal that was reached.</param>
public sealed record RaidBossScore(double Damage, int Reached, int Goals, double Previous, double Target, double Points, double TargetPoints)
{
    /// <summary>The progress from the last goal to the next one, from 0 to 1.</summary>
    public float Progress => Target > Previous ? (float)Math.Clamp((Damage - Previous) / (Target - Previous), 0, 1) : Damage > 0 ? 1 : 0;

    /// <summary>The damage that the next goal still takes.</summary>
    public double Missing => Math.Max(0, Target - Damage);

    /// <summary>The score of the player's current battle.</summary>
    public static RaidBossScore OfBattle(RaidBoss boss) =>
        Of(boss, boss.CurrentTotalDamageAsDoublePerBattleByPlayer?.GetValueOrDefault(ProfileManager.Player?.BasicInfo?.GamerId ?? "") ?? 0);

    public static RaidBossScore Of(RaidBoss boss, double damage)
    {
        var (data, config) = (ConfigManager.Data, boss.ConfigRaidBoss!);
        var objective = config.ObjectiveIds.Select(id => data.RaidBossObjectives[id])
            .FirstOrDefault(static it => it.Type == RaidBossObjectiveType.HighScore && !string.IsNullOrEmpty(it.ObjectiveCurveId));
        if (objective is null) return new(damage, 0, 0, 0, 0, 0, 0);
        var rows = data.RaidBossCurves[objective.ObjectiveCurveId!];
        var reached = Math.Max(0, rows.FindLastIndex(row => row.LevelAsDouble <= damage));
        var target = rows[Math.Min(reached + 1, rows.Count - 1)].LevelAsDouble;
        return new(damage, reached, rows.Count - 1, rows[reached].LevelAsDouble, target, config.ScoreForDamage(damage, boss.Level),
            config.ScoreForDamage(target, boss.Level));
    }
}
