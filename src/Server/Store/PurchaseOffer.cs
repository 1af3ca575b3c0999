using QV.Protocol;

namespace QV.Server;

/// <summary>Sells an offer for a currency of the game: a single reward, packs of random rewards, or an inbox campaign.</summary>
public sealed class PurchaseOffer : Handler<PurchaseOfferRequest, PurchaseOfferResponse>
{
    public override PurchaseOfferResponse Handle(PurchaseOfferRequest request, Player player)
    {
        var offer = OfferAvailability.Require(player, request.OfferType, request.OfferId);
        player.Charge(offer.CurrencyId, Math.Max(0, offer.CurrencyCost));
        return new(Redemption.Pack(offer, Deliveries.Deliver(offer, player)));
    }
}
