using QV.Protocol;

namespace QV.Server;

/// <summary>Sells a product of the server's own billing service. The player gets it by redeeming the receipt.</summary>
public sealed class BuyBillingProduct : Handler<BillingPurchaseRequest, BillingPurchaseResponse>
{
    public override BillingPurchaseResponse Handle(BillingPurchaseRequest request, Player player)
    {
        var delay = player.Game.IsDeveloper ? Math.Clamp(request.Delay, 0, BillingAccount.LongestDelay) : 0;
        var (outcome, order) = new BillingAccount(request.Account, player).Buy(request.ProductId, request.PurchaseId, delay);
        return new(outcome) { Order = order };
    }
}
