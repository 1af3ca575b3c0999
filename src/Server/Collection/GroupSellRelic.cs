using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Buys relics and gambits from the player.</summary>
public sealed class GroupSellRelic : Handler<GroupSellRelicRequest, GroupSellRelicResponse>
{
    public override GroupSellRelicResponse Handle(GroupSellRelicRequest request, Player player)
    {
        foreach (var id in request.RelicIds.Distinct())
        {
            if (player.Profile.Relics?.GetValueOrDefault(id) is not { } relic) throw new Refusal($"the player has no relic \"{id}\"");
            player.RemoveRelic(id);
            player.Grant(new Reward(relic.ConfigRelic.SellCurrencyId, LootItemType.Currency, relic.Sell));
        }
        return new();
    }
}
