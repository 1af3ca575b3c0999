using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Offers the trial again.</summary>
public sealed class VipResetActivation : Handler<VipDebugResetActivationRequest, VipDebugResetActivationResponse>
{
    public override VipDebugResetActivationResponse Handle(VipDebugResetActivationRequest request, Player player)
    {
        player.ForgetVip();
        return new();
    }
}
