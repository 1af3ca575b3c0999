using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Buys the given numbers of scrolls from the player.</summary>
public sealed class GroupSellScroll : Handler<GroupSellScrollRequest, GroupSellScrollResponse>
{
    public override GroupSellScrollResponse Handle(GroupSellScrollRequest request, Player player)
    {
        if (request.ScrollIds.Count != request.Amounts.Count) throw new Refusal("each kind of scroll needs an amount");
        foreach (var (id, amount) in request.ScrollIds.Zip(request.Amounts))
        {
            if (amount <= 0 || !player.Game.Config.Scrolls.TryGetValue(id, out var scroll) || !player.TryPay(LootItemType.Scroll, id, amount))
                throw new Refusal($"the player doesn't have {amount} scrolls \"{id}\"");
            player.Grant(new Reward(scroll.SellCurrencyId, LootItemType.Currency, scroll.SellAtAmount(amount)));
        }
        return new();
    }
}
