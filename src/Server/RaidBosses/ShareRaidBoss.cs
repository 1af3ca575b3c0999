using QV.Protocol.RB;

namespace QV.Server;

/// <summary>Calls other players to a raid boss.</summary>
public sealed class ShareRaidBoss : Handler<RBShareRequest, RBShareResponse>
{
    public override RBShareResponse Answer(RBShareRequest ask, Player player)
    {
        var shared = RaidBosses.Need(player, ask.InstanceId);
        shared.Rally(player, ask.GamerIds);
        return new(shared.ShowTo(player)) { Participants = shared.Participants };
    }
}
