using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>
/// Redeems the receipts of purchases with money, each order once. What is paid is always granted: that the offer is sold out,
/// over or locked by now is no reason to refuse.
/// </summary>
internal static class Redemption
{
    /// <summary>Grants what the receipt's product sells. The request may name another offer, so only the receipt counts.</summary>
    /// <returns>The offer, or null if a store product was sold without one, and what was granted.</returns>
    /// <exception cref="Refusal">
    /// <see cref="ErrorReason.IAP_ReceiptInvalid"/> for an order that was redeemed before, so that the client consumes it. Other
    /// reasons leave the order in the platform's store.
    /// </exception>
    public static (IOffer? Offer, List<Delivery> Delivered) Redeem(Player player, string? text, string? signature)
    {
        var (game, database) = (player.Game, player.Game.Database);
        var receipt = (text is null || signature is null ? null : game.Receipts.Read(text, signature, game)) ?? throw new Refusal("the receipt isn't signed");
        var product = IAPProduct.IAPProductFromPlatformId(game.Config, receipt.ProductId);
        var offer = product is { Offer: { OfferType: not PurchasableOfferType.LegacyStoreProduct } reference }
            ? game.Config.FindOffer((OfferType)(int)reference.OfferType, reference.OfferId) : null;
        if (database.Get<string>("SELECT player FROM redeemed WHERE order_id = ?1", receipt.OrderId) is { } owner)
            return owner == player.Id && offer is SubscriptionOffer ? (offer, [])
                : throw new Refusal(ErrorReason.IAP_ReceiptInvalid, "the order was redeemed before");
        var storeProduct = product?.FindStoreProduct(game.Config);
        if (offer is null && storeProduct is null) throw new Refusal($"this release doesn't sell {receipt.ProductId}");
        if (!game.Receipts.Accept(receipt, player)) throw new Refusal("the player has redeemed enough for now");
        database.Run("INSERT INTO redeemed (order_id, player, product, time) VALUES (?1, ?2, ?3, ?4)", receipt.OrderId, player.Id, receipt.ProductId,
            game.UnixSeconds);
        if (offer is SubscriptionOffer) player.Subscribe(receipt.End ?? throw new Refusal("a subscription needs an end"));
        return (offer, offer is null ? Deliveries.Deliver(storeProduct!, player) : Deliveries.Deliver(offer, player));
    }

    public static PurchasePack Pack(IOffer? offer, List<Delivery> delivered)
    {
        var pack = new PurchasePack(offer?.Kind ?? OfferType.Card) { Rewards = delivered.ConvertAll(static item => item.AsPurchaseReward()) };
        if (offer is GachaOffer { GachaPackIds: [var first, ..] }) pack.GachaPackId = first;
        return pack;
    }
}
