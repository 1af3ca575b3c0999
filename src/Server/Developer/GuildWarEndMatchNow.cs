using QV.Protocol.Debug;

namespace QV.Server;

public sealed class GuildWarEndMatchNow : Handler<GuildWarEndMatchNowRequest, GuildWarEndMatchNowResponse>
{
    public override GuildWarEndMatchNowResponse Handle(GuildWarEndMatchNowRequest request, Player player)
    {
        DebugGuildWars.EndMatch(player, request.ActivityId, TimeSpan.Zero);
        return new();
    }
}
