using QV.Protocol.Debug;

namespace QV.Server;

public sealed class VipResetLevel : Handler<VipResetLevelRequest, VipResetLevelResponse>
{
    public override VipResetLevelResponse Handle(VipResetLevelRequest request, Player player)
    {
        var experience = player.Game.Config.VipSettings.VipXpCurrencyId;
        player.Stats.VipLevel = 0;
        player.TryPay(experience, player.AmountOf(experience));
        return new();
    }
}
