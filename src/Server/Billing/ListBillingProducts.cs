using QV.Protocol;

namespace QV.Server;

/// <summary>Lists what the server's own billing service sells, and what the account may still spend.</summary>
public sealed class ListBillingProducts : Handler<BillingProductsRequest, BillingProductsResponse>
{
    public override BillingProductsResponse Handle(BillingProductsRequest request, Player player)
    {
        var response = new BillingProductsResponse([.. player.Game.Rules.BillingPrices.Select(static entry => new BillingProduct(entry.Key, entry.Value.Cents))]);
        if (new BillingAccount(request.Account, player.Game).Allowance is { } allowance) response.Allowance = allowance;
        return response;
    }
}
