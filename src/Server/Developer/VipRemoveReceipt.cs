using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Ends the subscription, as if it had never been paid.</summary>
public sealed class VipRemoveReceipt : Handler<VipDebugRemoveSubscriptionReceiptRequest, VipDebugRemoveSubscriptionReceiptResponse>
{
    public override VipDebugRemoveSubscriptionReceiptResponse Handle(VipDebugRemoveSubscriptionReceiptRequest request, Player player)
    {
        player.ForgetVip();
        return new(player.Id, player.Game.Config.SubscriptionOffers.Keys.FirstOrDefault() ?? "");
    }
}
