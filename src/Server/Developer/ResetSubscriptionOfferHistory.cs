using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Forgets that the player has ever had a subscription, unless one is running.</summary>
public sealed class ResetSubscriptionOfferHistory : Handler<ResetSubscriptionOfferHistoryRequest, ResetSubscriptionOfferHistoryResponse>
{
    public override ResetSubscriptionOfferHistoryResponse Handle(ResetSubscriptionOfferHistoryRequest request, Player player)
    {
        if (player.Profile.VipInfo is not { Active: true }) player.ForgetVip();
        return new();
    }
}
