using QV.Config;
using QV.Protocol;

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
        if (!player.Game.Clock.IsOpenOrJustWas(() => config.IsSold(offer, profile)))
            throw new Refusal($"{id} isn't sold to this player now");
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
}
