using QV.Profile;

namespace QV;

/// <summary>The player's scores against a boss in high-score mode, now and before the last battle.</summary>
/// <param name="LastDamage">The damage of the last battle, and <paramref name="LastScore"/> its score.</param>
/// <param name="BestDamage">The most damage in one battle, and <paramref name="Score"/> its score.</param>
/// <param name="AllTimeBest">The best of the standings, or of this fight if it is better.</param>
/// <param name="GuildScore">0 if guilds don't compete.</param>
/// <param name="GuildAllTimeBest">The best of the guild before the last battle, or its score now if that is better. 0 without such standings.</param>
/// <param name="UseNoScore">Whether no battle has just ended, so that there is nothing to compare.</param>
public sealed record RaidBossHsmData(double LastDamage, double LastScore, double BestDamage, double PreviousDamage, double Score, double PreviousScore,
    double AllTimeBest, double PreviousAllTimeBest, double GuildScore, double PreviousGuildScore, double GuildAllTimeBest, double PreviousGuildAllTimeBest,
    bool UseNoScore)
{
    /// <summary>What the last battle has improved. 0 or less if it was no better.</summary>
    public double ScoreDiff => Score - PreviousScore;

    public bool IsNewRecord => AllTimeBest > PreviousAllTimeBest;

    public static RaidBossHsmData Of(RaidBoss boss, RaidBossRewardsModel before)
    {
        var (config, me) = (boss.ConfigRaidBoss!, ProfileManager.Player?.BasicInfo?.GamerId ?? "");
        var last = boss.CurrentTotalDamageAsDoublePerBattleByPlayer?.GetValueOrDefault(me) ?? 0;
        var best = boss.BestTotalDamageAsDoublePerBattleByPlayer?.GetValueOrDefault(me) ?? 0;
        var (score, previous) = (config.ScoreForDamage(best, boss.Level), config.ScoreForDamage(before.PreviousBestDamage, boss.Level));
        var guild = config.NotAllTimeGuildLeaderboardScore();
        return new(
            LastDamage: last, LastScore: config.ScoreForDamage(last, boss.Level), BestDamage: best, PreviousDamage: before.PreviousBestDamage,
            Score: score, PreviousScore: previous,
            AllTimeBest: Math.Max(score, config.AllTimeLeaderboardScore()), PreviousAllTimeBest: Math.Max(previous, before.PreviousAllTimeBestScore),
            GuildScore: guild, PreviousGuildScore: before.GuildPreviousBestScore,
            GuildAllTimeBest: before.GuildPreviousAllTimeBestScore > 0 ? Math.Max(guild, before.GuildPreviousAllTimeBestScore) : 0,
            PreviousGuildAllTimeBest: before.GuildPreviousAllTimeBestScore, UseNoScore: before.UseNoScore);
    }
}
