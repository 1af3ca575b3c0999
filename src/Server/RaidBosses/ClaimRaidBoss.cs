using QV.Protocol.RB;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV.Server;

/// <summary>Pays for a raid boss that is over, once, and takes it off the player's list.</summary>
public sealed class ClaimRaidBoss : Handler<RBClaimRequest, RBClaimResponse>
{
    public override RBClaimResponse Handle(RBClaimRequest request, Player player)
    {
        if (RaidBosses.Find(player, request.InstanceId) is not { } shared || shared.IsClaimedBy(player))
        {
            player.Profile.RaidBosses?.RemoveAll(boss => boss.Id == request.InstanceId && !boss.ShouldNotClaim);
            return new();
        }
        var boss = shared.CopyTo(player);
        if (boss.IsOngoing) throw new Refusal("the fight against the boss isn't over");
        if (boss.GetState() == RaidBoss.State.Victory) player.Grant(shared.Settle(player, boss));
        shared.Close(player);
        return new();
    }
}
