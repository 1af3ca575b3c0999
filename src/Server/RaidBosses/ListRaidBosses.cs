using QV.Protocol.RB;

namespace QV.Server;

/// <summary>Updates the player's raid bosses. They follow with the changes of the profile.</summary>
public sealed class ListRaidBosses : Handler<RBListRequest, RBListResponse>
{
    public override RBListResponse Handle(RBListRequest request, Player player)
    {
        player.UpdateRaidBosses();
        return new();
    }
}
