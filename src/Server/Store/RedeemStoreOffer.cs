using QV.Protocol;

namespace QV.Server;

/// <summary>Grants a subscription or an inbox campaign that was paid with money.</summary>
public sealed class RedeemStoreOffer : Handler<StoreBuyOfferRequest, StoreBuyOfferResponse>
{
    public override StoreBuyOfferResponse Handle(StoreBuyOfferRequest request, Player player)
    {
        var (_, delivered) = Redemption.Redeem(player, request.GooglePayload?.OriginalJson, request.GooglePayload?.Signature);
        return new([.. delivered.Select(static item => new StoreOfferReward(item.Reward) { HighlightReward = item.Highlight })]);
    }
}
