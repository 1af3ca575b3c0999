using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Starts the free trial, also for players who had it.</summary>
public sealed class VipGiveTrial : Handler<VipDebugGiveTrialRequest, VipDebugGiveTrialResponse>
{
    public override VipDebugGiveTrialResponse Handle(VipDebugGiveTrialRequest request, Player player)
    {
        player.StartVipTrial();
        return new();
    }
}
