using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Sells a card offer, paid with the player's balances.</summary>
public sealed class PurchaseOffer : Handler<PurchaseOfferRequest, PurchaseOfferResponse>
{
    public override PurchaseOfferResponse Answer(PurchaseOfferRequest ask, Player player)
    {
        if (ask.OfferType != OfferType.Card || !player.Realm.Config.CardOffers.TryGetValue(ask.OfferId, out var offer) || offer.IsIAP)
            throw new Refusal(ErrorReason.RequestSpecific, $"there is no offer {ask.OfferId}");
        var bought = player.Profile.CardOffersPurchased ??= [];
        var count = bought.GetValueOrDefault(offer.CardOfferId);
        if (offer.MaxInventory > 0 && count >= offer.MaxInventory) throw new Refusal(ErrorReason.RequestSpecific, $"{ask.OfferId} is sold out");
        if (!player.Pay(offer.CurrencyId, offer.CurrencyCost)) throw new Refusal(ErrorReason.RequestSpecific, $"{ask.OfferId} costs more than there is");
        bought[offer.CardOfferId] = count + 1;
        player.Grant(Reward.FromConfig(offer.ProductType, offer.ProductId, offer.ProductAmount));
        player.Count(QuestType.StoreOfferPurchased, offer.CardOfferId);
        return new(new PurchasePack(OfferType.Card) { Rewards = [new(offer.ProductType, offer.ProductId, offer.ProductAmount)] });
    }
}
