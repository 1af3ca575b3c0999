using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Writes into the chat that both guilds of a match share.</summary>
public sealed class PostGuildWarChat : Handler<GuildWarChatPostRequest, GuildWarMatchDetailsResponse>
{
    public override GuildWarMatchDetailsResponse Handle(GuildWarChatPostRequest request, Player player)
    {
        var match = GuildWars.Require(player, request.MatchId);
        GuildChat.Post(match.Chat, request.Message, request.ClientGuid, player);
        return match.DetailsFor(player, request.MatchId);
    }
}
