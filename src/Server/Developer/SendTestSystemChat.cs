using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Writes news into the chat of the player's guild.</summary>
public sealed class SendTestSystemChat : Handler<SendTestSystemChatRequest, SendTestSystemChatResponse>
{
    public override SendTestSystemChatResponse Handle(SendTestSystemChatRequest request, Player player)
    {
        DebugGuilds.Require(player).Announce(player.Game, GuildNews.Joined, player.Name);
        return new();
    }
}
