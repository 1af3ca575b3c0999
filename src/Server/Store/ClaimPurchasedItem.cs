using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays the next instalment of a recurring product, if one is due.</summary>
public sealed class ClaimPurchasedItem : Handler<ClaimPurchasedItemRequest, ClaimPurchasedItemResponse>
{
    public override ClaimPurchasedItemResponse Handle(ClaimPurchasedItemRequest request, Player player)
    {
        if (player.Game.Config.StoreProducts.GetValueOrDefault(request.StoreProductId) is { } product && player.TakePayment(product))
            player.Grant(Reward.FromConfig(product.ItemType, product.ItemId, product.Amount));
        return new();
    }
}
