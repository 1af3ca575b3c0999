using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Lets bots join the player's guild until it is full.</summary>
public sealed class GuildMaxFillMembers : Handler<GuildMaxFillMembersRequest, GuildMaxFillMembersResponse>
{
    public override GuildMaxFillMembersResponse Handle(GuildMaxFillMembersRequest request, Player player)
    {
        DebugGuilds.Fill(player, placesLeft: 0);
        return new();
    }
}
