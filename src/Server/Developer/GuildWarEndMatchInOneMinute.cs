using QV.Protocol.Debug;

namespace QV.Server;

public sealed class GuildWarEndMatchInOneMinute : Handler<GuildWarEndMatchInOneMinuteRequest, GuildWarEndMatchInOneMinuteResponse>
{
    public override GuildWarEndMatchInOneMinuteResponse Handle(GuildWarEndMatchInOneMinuteRequest request, Player player)
    {
        DebugGuildWars.EndMatch(player, request.ActivityId, TimeSpan.FromMinutes(1));
        return new();
    }
}
