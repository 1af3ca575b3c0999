using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Forgets all purchases, so that offers with a limit are available again.</summary>
public sealed class ResetPurchaseHistory : Handler<ResetPurchaseHistoryRequest, ResetPurchaseHistoryResponse>
{
    public override ResetPurchaseHistoryResponse Handle(ResetPurchaseHistoryRequest request, Player player)
    {
        player.Restock(static _ => true);
        return new();
    }
}
