using QV.Config;

namespace QV.Protocol;

public partial class MissionWaveEnemy
{
    public long GetDropCurrencyAmount(string currencyId) => Drops(LootItemType.Currency).GetValueOrDefault(currencyId);

    public long GetDropCatalystAmount(string catalystId) => Drops(LootItemType.Catalyst).GetValueOrDefault(catalystId);

    public long GetTotalDropCatalystAmount() => Drops(LootItemType.Catalyst).Values.Sum();

    public OrderedDictionary<string, long> GetAllDropCurrencies() => Drops(LootItemType.Currency);

    public OrderedDictionary<string, long> GetAllDropCatalysts() => Drops(LootItemType.Catalyst);

    private OrderedDictionary<string, long> Drops(LootItemType type)
    {
        var sums = new OrderedDictionary<string, long>();
        foreach (var reward in Rewards)
            if (reward.Type == type) sums[reward.Id] = sums.GetValueOrDefault(reward.Id) + reward.Amount;
        return sums;
    }
}
