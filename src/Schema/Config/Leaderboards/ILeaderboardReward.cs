namespace QV.Config;

public interface ILeaderboardReward
{
    LootItemType RewardType { get; }
    string RewardId { get; }

    /// <summary>For heroes and relics, the level from 1.</summary>
    int RewardAmount { get; }
}
