using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Sells a hero that the player owned before, if the player has none of its forms now.</summary>
public sealed class BuyBackHero : Handler<HeroBuybackRequest, HeroBuybackResponse>
{
    public override HeroBuybackResponse Answer(HeroBuybackRequest ask, Player player)
    {
        var config = player.Realm.Config;
        if (config.HeroSettings.HeroBuybackDisabled || !config.Heroes.TryGetValue(ask.HeroId, out var kind) || kind.BuybackGroupTags is not { Count: > 0 } tags
            || player.Profile.HeroHistories?.GetValueOrDefault(ask.HeroId) != HeroHistory.Owned)
            throw new Refusal(ErrorReason.RequestSpecific, "this hero can't be bought back");
        if (player.Heroes.Values.Any(hero => hero.ConfigHero?.BuybackGroupTags?.Overlaps(tags) == true))
            throw new Refusal(ErrorReason.RequestSpecific, "the player owns this hero, or another form of it");
        player.Charge(kind.BuybackCurrencyId!, kind.BuybackCurrencyAmount);
        return new(player.Grant(new Reward(ask.HeroId, LootItemType.Hero, 0))!.ProfileId!);
    }
}
