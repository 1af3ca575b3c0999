using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Adds a month to the subscription.</summary>
public sealed class VipRenew : Handler<VipDebugRenewRequest, VipDebugRenewResponse>
{
    public override VipDebugRenewResponse Handle(VipDebugRenewRequest request, Player player)
    {
        player.Subscribe(player.Game.Now.AddDays(30));
        return new();
    }
}
