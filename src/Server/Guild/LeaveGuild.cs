using QV.Protocol.Guild;

namespace QV.Server;

public sealed class LeaveGuild : Handler<GuildLeaveRequest, GuildLeaveResponse>
{
    public override GuildLeaveResponse Handle(GuildLeaveRequest request, Player player)
    {
        if (player.FindGuild() is not { } guild) return new();
        guild.Announce(player.Game, GuildNews.Left, player.Name);
        guild.Comment(player.Game, BotLines.Departure, player.Name);
        guild.Remove(player);
        return new();
    }
}
