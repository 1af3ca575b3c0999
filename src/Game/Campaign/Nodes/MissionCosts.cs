using QV.Config;

namespace QV;

internal static class MissionCosts
{
    /// <summary>Returns the price to enter a mission, or to finish it without a battle.</summary>
    public static (string CurrencyId, int Amount) CostIn(this Mission mission, Mission.CostCurrency kind) =>
        kind == Mission.CostCurrency.RaidTicket ? (mission.RaidTicketId, mission.RaidTicketAmount) : (mission.CurrencyId, mission.CurrencyCost);

    /// <summary>Returns the rewards that the configuration features. Levels of heroes and relics count from 1.</summary>
    public static List<(LootItemType Type, string Id, int Amount)> Featured(this Mission mission, Mission.FeaturedRewardCategory category)
    {
        var (types, ids, amounts) = category == Mission.FeaturedRewardCategory.FirstVictory
            ? (mission.FeaturedFirstVictoryRewardTypes, mission.FeaturedFirstVictoryRewardIds, mission.FeaturedFirstVictoryRewardAmounts)
            : (mission.FeaturedRewardTypes, mission.FeaturedRewardIds, mission.FeaturedRewardAmounts);
        return [.. (types ?? []).Zip(ids ?? [], amounts ?? [])];
    }
}
