using QV.Protocol;
using QV.Protocol.RB;

namespace QV.Server;

/// <summary>Returns a raid boss of the player as it is now, with all who fight it.</summary>
public sealed class ShowRaidBoss : Handler<RBDetailsRequest, RBDetailsResponse>, IQuery
{
    public override RBDetailsResponse Handle(RBDetailsRequest request, Player player)
    {
        var shared = RaidBosses.Find(player, request.InstanceId) ?? throw new Refusal(ErrorReason.RaidBoss_BossNotOnList);
        return new(shared.CopyTo(player)) { Participants = shared.Participants };
    }
}
