using QV.Protocol.Debug;

namespace QV.Server;

public sealed class VipAddLevel : Handler<VipAddLevelRequest, VipAddLevelResponse>
{
    public override VipAddLevelResponse Handle(VipAddLevelRequest request, Player player)
    {
        player.Stats.VipLevel = Math.Clamp(player.Stats.VipLevel + request.Amount, 0, player.Profile.GetMaxVipLevel());
        player.CompleteTeams();
        return new();
    }
}
