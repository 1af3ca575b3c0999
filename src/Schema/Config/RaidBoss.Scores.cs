namespace QV.Config;

// The scores of bosses in high-score mode: the damage of a battle becomes points in a currency.
public partial class RaidBoss
{
    /// <summary>The first currency that the boss pays. For bosses in high-score mode, these are the points.</summary>
    public RaidBossReward? HSMFirstRewardCurrency() =>
        RewardIds.SelectMany(id => _data!.RaidBossRewards[id]).FirstOrDefault(static reward => reward.RewardType == LootItemType.Currency);

    /// <summary>Returns the points for that much damage in one battle.</summary>
    /// <param name="level">Counted from 0.</param>
    public double ScoreForDamage(double damage, int level, string? currencyId) =>
        string.IsNullOrEmpty(currencyId) ? 0 : RaidBossReward.HsmRewardForDamage(_data!, this, level, damage, currencyId);

    /// <summary>Returns the points for that much damage in one battle, in the currency that the boss pays.</summary>
    public double ScoreForDamage(double damage, int level) => ScoreForDamage(damage, level, HSMFirstRewardCurrency()?.RewardItemId);

    public double GuildScoreForDamage(long damage, int level, GuildLeaderboard? leaderboard) =>
        leaderboard is null ? 0 : RaidBossReward.HsmRewardForDamage(_data!, this, level, damage, leaderboard.PointCurrencyId);

    public Leaderboard? AllTimeLeaderboard() => Data.Link(_data!.Leaderboards, RaidBossActivity?.HsmAllTimeLeaderboardId);

    public GuildLeaderboard? AllTimeGuildLeaderboard() => Data.Link(_data!.GuildLeaderboards, RaidBossActivity?.HsmAllTimeGuildLeaderboardId);

    /// <summary>The guild leaderboard of the current event.</summary>
    public GuildLeaderboard? NotAllTimeGuildLeaderboard() => Data.Link(_data!.GuildLeaderboards, RaidBossActivity?.HsmGuildLeaderboardId);

    /// <summary>The signed-in player's best score, from the leaderboard if there is one, otherwise from a currency.</summary>
    public long AllTimeLeaderboardScore() => AllTimeLeaderboard() is { } board
        ? _data!.Context.Player?.Leaderboards?.GetValueOrDefault(board.LeaderboardId)?.YourScore ?? 0
        : AmountOf(RaidBossActivity?.HsmAllTimePointsCurrencyId);

    /// <summary>The best score of the signed-in player's guild.</summary>
    public long AllTimeGuildLeaderboardScore() => GuildScore(AllTimeGuildLeaderboard(), RaidBossActivity?.HsmAllTimeGuildPointsCurrencyId);

    /// <summary>The score of the signed-in player's guild in the current event.</summary>
    public long NotAllTimeGuildLeaderboardScore() => GuildScore(NotAllTimeGuildLeaderboard(), RaidBossActivity?.HsmGuildPointsCurrencyId);

    private long GuildScore(GuildLeaderboard? board, string? currencyId) => board is null
        ? AmountOf(currencyId)
        : _data!.Context.Player?.GuildInfo?.GuildLeaderboards?.GetValueOrDefault(board.LeaderboardId)?.YourGuildScore ?? 0;

    private long AmountOf(string? currencyId) =>
        string.IsNullOrEmpty(currencyId) ? 0 : _data!.Context.Player?.GetCurrency(currencyId)?.Amount ?? 0;
}
