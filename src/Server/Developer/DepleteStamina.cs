using QV.Protocol.Debug;

namespace QV.Server;

public sealed class DepleteStamina : Handler<DepleteStaminaRequest, DepleteStaminaResponse>
{
    public override DepleteStaminaResponse Handle(DepleteStaminaRequest request, Player player)
    {
        var stamina = player.Game.Config.Settings.StaminaCurrencyId;
        player.TryPay(stamina, player.AmountOf(stamina));
        return new();
    }
}
