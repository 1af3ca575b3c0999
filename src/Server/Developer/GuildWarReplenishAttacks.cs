using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Gives all members of the player's guild their attacks back.</summary>
public sealed class GuildWarReplenishAttacks : Handler<GuildWarReplenishAttacksRequest, GuildWarReplenishAttacksResponse>
{
    public override GuildWarReplenishAttacksResponse Handle(GuildWarReplenishAttacksRequest request, Player player)
    {
        var (id, match) = DebugGuildWars.RequireMatch(player, request.ActivityId);
        var attacks = player.Game.Config.GuildWarActivities[request.ActivityId].AttacksPerMatch;
        foreach (var member in match.SideOf(player.Id)!.Players) member.RemainingAttacks = attacks;
        player.Show(id, match);
        return new();
    }
}
