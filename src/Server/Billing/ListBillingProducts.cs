using QV.Protocol;

namespace QV.Server;

/// <summary>Lists what the server's own billing service sells, and what the account may still spend.</summary>
public sealed class ListBillingProducts : Handler<BillingProductsRequest, BillingProductsResponse>
{
    public override BillingProductsResponse Handle(BillingProductsRequest request, Player player)
    {
        var account = new BillingAccount(request.Account, player);
        var response = new BillingProductsResponse(account.ListProducts());
        if (account.CentsLeft is { } cents) response.Allowance = cents;
        return response;
    }
}
