using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Sells a hero that the player owned before, if the player has none of its forms now.</summary>
public sealed class BuyBackHero : Handler<HeroBuybackRequest, HeroBuybackResponse>
{
    public override HeroBuybackResponse Handle(HeroBuybackRequest request, Player player)
    {
        if (!player.Game.Config.Heroes.TryGetValue(request.HeroId, out var hero) || player.Profile.GetBuyback(hero) != HeroBuyback.Available)
            throw new Refusal("this hero can't be bought back");
        player.Charge(hero.BuybackCurrencyId!, hero.BuybackCurrencyAmount);
        return new(player.Grant(new Reward(request.HeroId, LootItemType.Hero, 0))!.ProfileId!);
    }
}
