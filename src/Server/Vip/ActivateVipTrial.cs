using QV.Protocol.Vip;

namespace QV.Server;

/// <summary>Starts the free trial of the subscription. Without an offer to the player, nothing changes.</summary>
public sealed class ActivateVipTrial : Handler<VipActivateTrialRequest, VipActivateTrialResponse>
{
    public override VipActivateTrialResponse Handle(VipActivateTrialRequest request, Player player)
    {
        if (player.Profile.VipInfo is { Active: false, DisplayActivate: true }) player.StartVipTrial();
        return new();
    }
}
