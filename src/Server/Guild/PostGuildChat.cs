using QV.Protocol.Guild;

namespace QV.Server;

public sealed class PostGuildChat : Handler<GuildChatPostRequest, GuildChatPostResponse>
{
    public override GuildChatPostResponse Handle(GuildChatPostRequest request, Player player)
    {
        var guild = player.RequireGuild();
        if (GuildChat.Post(guild.Chat, request.Message, request.ClientGuid, player) is { } text) guild.LetBotReply(player.Game, text);
        return new();
    }
}
