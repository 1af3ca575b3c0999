using QV.Protocol.Debug;

namespace QV.Server;

public sealed class VipExpire : Handler<VipDebugExpireRequest, VipDebugExpireResponse>
{
    public override VipDebugExpireResponse Handle(VipDebugExpireRequest request, Player player)
    {
        player.EndVip();
        return new();
    }
}
