using QV.Protocol;

namespace QV.Server;

/// <summary>Ends an order after it was redeemed, so that its product can be bought again.</summary>
public sealed class ConsumeBillingOrder : Handler<BillingConsumeRequest, BillingConsumeResponse>
{
    public override BillingConsumeResponse Handle(BillingConsumeRequest request, Player player)
    {
        new BillingAccount(request.Account, player).Consume(request.OrderId);
        return new();
    }
}
