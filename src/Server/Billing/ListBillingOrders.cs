using QV.Protocol;

namespace QV.Server;

public sealed class ListBillingOrders : Handler<BillingOrdersRequest, BillingOrdersResponse>
{
    public override BillingOrdersResponse Handle(BillingOrdersRequest request, Player player)
    {
        var account = new BillingAccount(request.Account, player);
        var response = new BillingOrdersResponse(account.ListOrders(request.WithSubscriptions));
        if (account.FindNextPayment() is { } seconds) response.NextPayment = seconds;
        return response;
    }
}
