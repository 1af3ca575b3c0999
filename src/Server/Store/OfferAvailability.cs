using QV.Config;
using QV.Protocol;
using Customer = QV.Profile.Player;

namespace QV.Server;

/// <summary>Decides what a player can buy now, by the rules that the client uses to show its stores.</summary>
internal static class OfferAvailability
{
    /// <summary>Returns an offer that the player can buy for a currency, apart from its price.</summary>
    /// <exception cref="Refusal">The offer doesn't exist, or isn't sold to this player now.</exception>
    public static IOffer Require(Player player, OfferType type, string id)
    {
        var (config, profile) = (player.Game.Config, player.Profile);
        if (Find(config, type, id) is not { IapProductId.Length: 0, CurrencyId.Length: > 0 } offer) throw new Refusal($"{id} isn't sold for a currency");
        // Other members may have emptied the guild's box meanwhile. The client tells that.
        if (offer is GachaOffer vault && vault.IsGuildLootBox()
            && !vault.PlayerHasSufficientLootBoxSupply(profile)) throw new Refusal(ErrorReason.LootBox_Unavailable, $"{id} is empty");
        if (!profile.CanUse(offer.Gate2) || !IsOffered(config, type, id, offer, profile)) throw new Refusal($"{id} isn't sold to this player now");
        if (offer is GachaOffer && !config.IsOpen(offer.Gate2, profile)) throw new Refusal($"{id} is only sold during its event");
        if (offer.GetAvailableInventory(profile) <= 0 || offer is GachaOffer box && box.IsLootBox()
            && !box.PlayerHasSufficientLootBoxSupply(profile)) throw new Refusal($"{id} is sold out");
        return offer;
    }

    private static IOffer? Find(Data config, OfferType type, string id) => type switch
    {
        OfferType.Card => config.CardOffers.GetValueOrDefault(id),
        OfferType.Gacha => config.GachaOffers.GetValueOrDefault(id),
        OfferType.InboxCampaign => config.InboxCampaignOffers?.GetValueOrDefault(id),
        _ => null,
    };

    /// <summary>Offers that no store lists are sold by other screens, for example before a mission.</summary>
    private static bool IsOffered(Data config, OfferType type, string id, IOffer offer, Customer profile)
    {
        if ((offer as CardOffer)?.Stock.IsListed ?? (offer as GachaOffer)?.Stock.IsListed ?? true)
            return config.Stores.Values.Where(store => store.StoreIsAvailable(profile)).SelectMany(store => store.Items)
                .Any(item => item.OfferType == type && item.GetCurrentStep(profile) is { } step && step.OfferId == id && step.IsUnlockedFor(profile));
        return OfferStock.IsReached(type == OfferType.Card ? config.CardOffers.Values : config.GachaOffers.Values, id, profile);
    }
}
