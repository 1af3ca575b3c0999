using QV.Protocol.Guild;

namespace QV.Server;

public sealed class LeaveGuild : Handler<GuildLeaveRequest, GuildLeaveResponse>
{
    public override GuildLeaveResponse Handle(GuildLeaveRequest request, Player player)
    {
        player.FindGuild()?.Remove(player);
        return new();
    }
}
