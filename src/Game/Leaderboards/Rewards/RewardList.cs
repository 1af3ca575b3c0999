using QV.Config;

namespace QV;

/// <summary>
/// What players see of a ribbon's rewards: several copies of a hero are one entry, and hidden currencies and types without a card are left out.
/// </summary>
public static class RewardList
{
    public readonly record struct Entry(ILeaderboardReward Reward, int Copies);

    public static List<Entry> Find(IEnumerable<ILeaderboardReward>? rewards)
    {
        var (data, shown) = (ConfigManager.Data, new List<Entry>());
        foreach (var reward in rewards ?? [])
        {
            // The page may keep rewards that a new release lacks.
            if (!LootUtils.HasCard(Profile.Reward.FromConfig(reward.RewardType, reward.RewardId, reward.RewardAmount))) continue;
            if (reward.RewardType == LootItemType.Currency && data.Currencies[reward.RewardId].HideInUi) continue;
            var same = reward.RewardType == LootItemType.Hero ? shown.FindIndex(other => IsSameHero(other.Reward, reward, data)) : -1;
            if (same >= 0) shown[same] = shown[same] with { Copies = shown[same].Copies + 1 };
            else shown.Add(new(reward, 1));
        }
        return shown;
    }

    private static bool IsSameHero(ILeaderboardReward one, ILeaderboardReward other, Data data) =>
        one.RewardType == LootItemType.Hero && one.RewardAmount == other.RewardAmount && data.Heroes[one.RewardId].HeroId == data.Heroes[other.RewardId].HeroId;
}
