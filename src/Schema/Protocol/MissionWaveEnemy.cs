using QV.Config;

namespace QV.Protocol;

public partial class MissionWaveEnemy
{
    public long GetDropCurrencyAmount(string currencyId) => Drops(LootItemType.Currency).GetValueOrDefault(currencyId);

    public long GetDropCatalystAmount(string catalystId) => Drops(LootItemType.Catalyst).GetValueOrDefault(catalystId);

    public long GetTotalDropCatalystAmount() => Drops(LootItemType.Catalyst).Values.Sum();

    public OrderedMap<string, long> GetAllDropCurrencies() => Drops(LootItemType.Currency);

    public OrderedMap<string, long> GetAllDropCatalysts() => Drops(LootItemType.Catalyst);

    private OrderedMap<string, long> Drops(LootItemType type)
    {
        var sums = new OrderedMap<string, long>();
        foreach (var reward in Rewards)
            if (reward.Type == type) sums[reward.Id] = sums.GetValueOrDefault(reward.Id) + reward.Amount;
        return sums;
    }
}
