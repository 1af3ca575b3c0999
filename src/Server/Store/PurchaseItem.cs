using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Sells a store product for a currency of the game, or grants one that was paid with money.</summary>
public sealed class PurchaseItem : Handler<PurchaseItemRequest, PurchaseItemResponse>
{
    public override PurchaseItemResponse Handle(PurchaseItemRequest request, Player player)
    {
        var delivered = request switch
        {
            { CurrencyPayload: { } payload } => Buy(player, payload.StoreProductId),
            { EditorPayload: { } payload } when player.Game.IsDeveloper => Deliveries.Deliver(Find(player, payload.StoreProductId), player),
            _ => Redemption.Redeem(player, request.GooglePayload?.OriginalJson, request.GooglePayload?.Signature).Delivered,
        };
        return new(delivered.ConvertAll(static item => item.Reward));
    }

    private static List<Delivery> Buy(Player player, string id)
    {
        var product = Find(player, id);
        if (product is not { BillingType: StoreProductBillingType.Currency, Disabled: false, BillingCurrencyId.Length: > 0 }
            || product.IsActiveFor(player.Profile, player.Game.Now))
            throw new Refusal($"{id} isn't sold for a currency now");
        player.Charge(product.BillingCurrencyId, Math.Max(0, product.BillingPrice));
        return Deliveries.Deliver(product, player);
    }

    private static StoreProduct Find(Player player, string id) =>
        player.Game.Config.StoreProducts.GetValueOrDefault(id) ?? throw new Refusal($"there is no product {id}");
}
