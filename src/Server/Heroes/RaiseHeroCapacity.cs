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
        Raise(player);
        return new();
    }

    /// <summary>Raises the capacity by one step, without its price. After the last step, it goes on in steps of that size.</summary>
    internal static void Raise(Player player)
    {
        var config = player.Game.Config;
        player.Stats.MaxHeroes += player.Profile.HeroMaxUpgrade is { Amount: > 0 } offer ? offer.Amount : config.HeroMaxUpgrades[^1].Amount;
        player.Profile.HeroMaxUpgrade = NextOffer(config, player.Stats.MaxHeroes);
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
