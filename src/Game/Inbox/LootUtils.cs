using QV.Config;
using QV.Profile;

namespace QV;

public static class LootUtils
{
    /// <summary>Makes one reward of those that bring the same. The given ones stay as they are.</summary>
    /// <param name="itemTypes">In which order kinds come when they are sorted; others come last.</param>
    public static List<Reward> CoalesceRewards(IEnumerable<Reward>? rewards, bool sortByType, List<LootItemType>? itemTypes)
    {
        var merged = (rewards ?? []).GroupBy(static reward => (reward.Type, reward.Id))
            .Select(static same => new Reward(same.Key.Id, same.Key.Type, same.Sum(static reward => reward.Amount)) { ProfileId = same.First().ProfileId });
        return [.. sortByType ? merged.OrderBy(reward => itemTypes?.IndexOf(reward.Type) is >= 0 and var place ? place : int.MaxValue) : merged];
    }
}
