using QV.Protocol;

namespace QV.Server;

/// <summary>Grants an offer that was paid with money.</summary>
public sealed class RedeemOffer : Handler<PurchaseIAPRequest, PurchaseIAPResponse>
{
    public override PurchaseIAPResponse Handle(PurchaseIAPRequest request, Player player)
    {
        var (offer, delivered) = Redemption.Redeem(player, request.GooglePayload?.OriginalJson, request.GooglePayload?.Signature);
        return new(Redemption.Pack(offer, delivered));
    }
}
