using QV.Profile;

namespace QV;

/// <summary>The player's scores against a boss in high-score mode, now and before the last battle.</summary>
/// <param name="AllTimeBest">The best of the standings, or of this fight if it is better.</param>
/// <param name="ScoreDiff">What the last battle has improved. 0 or less if it was no better.</param>
public sealed record RaidBossHsmData(double Score, double PreviousScore, double AllTimeBest, double PreviousAllTimeBest, double GuildScore,
    double PreviousGuildScore, double DamageDiff)
{
    public double ScoreDiff => Score - PreviousScore;

    public bool IsNewRecord => AllTimeBest > PreviousAllTimeBest;

    public static RaidBossHsmData Of(RaidBoss boss, RaidBossRewardsModel before)
    {
        var config = boss.ConfigRaidBoss!;
        var damage = boss.BestTotalDamageAsDoublePerBattleByPlayer?.GetValueOrDefault(ProfileManager.Player?.BasicInfo?.GamerId ?? "") ?? 0;
        var (score, previous) = (config.ScoreForDamage(damage, boss.Level), config.ScoreForDamage(before.PreviousBestDamage, boss.Level));
        return new(score, previous, Math.Max(score, config.AllTimeLeaderboardScore()), Math.Max(previous, before.PreviousAllTimeBestScore),
            config.NotAllTimeGuildLeaderboardScore(), before.GuildPreviousBestScore, damage - before.PreviousBestDamage);
    }
}
