using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Buys heroes from the player, who keeps at least one.</summary>
public sealed class GroupSellHero : Handler<GroupSellHeroRequest, GroupSellHeroResponse>
{
    public override GroupSellHeroResponse Handle(GroupSellHeroRequest request, Player player)
    {
        var heroes = player.Profile.Heroes ?? [];
        if (request.HeroIds.Distinct().Count(heroes.ContainsKey) >= heroes.Count) throw new Refusal("the last hero can't be sold");
        foreach (var id in request.HeroIds.Distinct())
        {
            if (!heroes.TryGetValue(id, out var hero)) throw new Refusal($"the player has no hero \"{id}\"");
            player.RemoveHero(id);
            player.Grant(new Reward(hero.ConfigHero.SellCurrencyId, LootItemType.Currency, hero.Sell));
            player.Count(QuestType.HeroSell, hero.ConfigHeroId);
            player.Count(QuestType.HeroSellForCurrency, hero.ConfigHero.SellCurrencyId, hero.Sell);
        }
        return new();
    }
}
