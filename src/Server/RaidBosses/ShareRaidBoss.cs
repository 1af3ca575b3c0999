using QV.Protocol.RB;

namespace QV.Server;

/// <summary>Calls other players to a raid boss.</summary>
public sealed class ShareRaidBoss : Handler<RBShareRequest, RBShareResponse>
{
    public override RBShareResponse Handle(RBShareRequest request, Player player)
    {
        var shared = RaidBosses.Require(player, request.InstanceId);
        shared.Rally(player, request.GamerIds);
        return new(shared.CopyTo(player)) { Participants = shared.Participants };
    }
}
