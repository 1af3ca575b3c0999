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
}
