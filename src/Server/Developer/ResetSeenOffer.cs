using QV.Protocol.Debug;

namespace QV.Server;

public sealed class ResetSeenOffer : Handler<ResetSeenOfferRequest, ResetSeenOfferResponse>
{
    public override ResetSeenOfferResponse Handle(ResetSeenOfferRequest request, Player player)
    {
        player.Profile.SeenOfferIds = [];
        return new();
    }
}
