using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Sorts the rewards of a mission for display.</summary>
public static class MissionRewards
{
    private static readonly List<LootItemType> TypeOrder =
    [
        LootItemType.Hero, LootItemType.Gift, LootItemType.Catalyst, LootItemType.Currency, LootItemType.Relic, LootItemType.Scroll, LootItemType.Crate,
        LootItemType.InboxCampaign, LootItemType.Skin,
    ];

    /// <summary>Merges rewards of the same item, and sorts them by type. Types without a card are left out.</summary>
    public static List<Reward> Merge(IEnumerable<Reward> rewards) =>
        LootUtils.CoalesceRewards(rewards.Where(static reward => LootUtils.HasCard(reward.Type)), sortByType: true, TypeOrder);

    /// <summary>Puts the featured reward first, in the amount that the mission advertises.</summary>
    public static List<Reward> FirstVictory(List<Reward> rewards, Mission mission)
    {
        var merged = Merge(rewards);
        if (mission is not
            {
                FeaturedFirstVictoryRewardIds: [var id, ..], FeaturedFirstVictoryRewardTypes: [var type, ..],
                FeaturedFirstVictoryRewardAmounts: [var amount, ..]
            })
            return merged;
        if (merged.Find(reward => reward.Type == type && reward.Id == id) is not { } featured) return merged;

        var isSingle = type is LootItemType.Hero or LootItemType.Relic or LootItemType.Skin;
        if (isSingle || featured.Amount == amount)
        {
            merged.Remove(featured);
            merged.Insert(0, featured);
        }
        else if (featured.Amount > amount)
        {
            featured.Amount -= amount;
            merged.Insert(0, new(id, type, amount));
        }
        return merged;
    }

    /// <summary>Returns the drops of the enemies and the experience of the victory. Gems are last.</summary>
    public static List<Reward> Treasures(List<Reward> rewards, int experience, Settings settings)
    {
        var merged = Merge(rewards);
        if (experience > 0)
        {
            if (Find(settings.XpCurrencyId) is { } dropped) dropped.Amount += experience;
            else merged.Add(new(settings.XpCurrencyId, LootItemType.Currency, experience));
        }
        if (Find(settings.HardCurrencyId) is { } gems)
        {
            merged.Remove(gems);
            merged.Add(gems);
        }
        return merged;

        Reward? Find(string currencyId) => merged.Find(reward => reward.Type == LootItemType.Currency && reward.Id == currencyId);
    }
}
