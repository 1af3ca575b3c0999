using QV.Profile;

namespace QV.Config;

public partial class Data
{
    /// <summary>The signed-in player. Only the client has one.</summary>
    internal Player LivePlayer => Context.Player ?? throw new InvalidOperationException("nobody is signed in here: pass the player");

    /// <summary>Finds an offer by its kind and id. Throws for an unknown id, and returns null for an unknown kind.</summary>
    public IOffer? FindOffer(OfferType type, string id) => type switch
    {
        OfferType.Gacha => GachaOffers[id],
        OfferType.Card => CardOffers[id],
        OfferType.LegacyStoreProduct => LegacyStoreProductOffers[id],
        OfferType.Subscription => SubscriptionOffers[id],
        OfferType.InboxCampaign => (InboxCampaignOffers ?? [])[id],
        OfferType.Gem => GemOffers[id],
        OfferType.GemPass => GemPassOffers[id],
        _ => null,
    };

    /// <summary>Whether an offer that is paid with a currency is sold to the player now, apart from its price and stock.</summary>
    public bool IsSold(IOffer offer, Player player)
    {
        if (!player.CanUse(offer.Gate2) || (offer is GachaOffer { Gate2: { } gate } && !IsInMainPhase(gate))) return false;
        var stock = (offer as CardOffer)?.Stock ?? (offer as GachaOffer)?.Stock;
        if (stock?.IsListed != false)
            return Stores.Values.Where(store => store.StoreIsAvailable(player)).SelectMany(static store => store.Items)
                .Any(item => item.OfferType == offer.Kind && item.GetCurrentStep(player) is { } step && step.OfferId == offer.Id && step.IsUnlockedFor(player));
        // Other screens sell it, for example before a mission.
        IEnumerable<IOffer> offers = offer is CardOffer ? CardOffers.Values : GachaOffers.Values;
        return offers.Any(other => other.Id == offer.Id) && OfferStock.IsReached(offers, offer.Id, player);
    }
}
