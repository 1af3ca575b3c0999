using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Sells hero capacity, and creates the next offer.</summary>
public sealed class RaiseHeroCapacity : Handler<UpgradeHeroMaxRequest, UpgradeHeroMaxResponse>
{
    public override UpgradeHeroMaxResponse Handle(UpgradeHeroMaxRequest request, Player player)
    {
        if (player.Profile.HeroMaxUpgrade is not { Amount: > 0 } offer) throw new Refusal("no further capacity is for sale");
        player.Charge(offer.CurrencyId, offer.CurrencyAmount);
        player.Stats.MaxHeroes += offer.Amount;
        player.Profile.HeroMaxUpgrade = NextOffer(player.Game.Config, player.Stats.MaxHeroes);
        return new();
    }

    /// <summary>Offers build on each other. The protocol can't clear a member, so an empty offer marks the end of the list.</summary>
    private static HeroMaxUpgrade NextOffer(Data config, int capacity)
    {
        var reached = config.Settings.PlayerHeroMaxInitial;
        foreach (var offer in config.HeroMaxUpgrades)
        {
            if (reached >= capacity) return offer;
            reached += offer.Amount;
        }
        return new(0, "", 0);
    }
}
