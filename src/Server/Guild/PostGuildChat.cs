using QV.Protocol.Guild;

namespace QV.Server;

public sealed class PostGuildChat : Handler<GuildChatPostRequest, GuildChatPostResponse>
{
    public override GuildChatPostResponse Handle(GuildChatPostRequest request, Player player)
    {
        var guild = player.RequireGuild();
        // What bots have said by now comes first, since an open chat adds later news at its end.
        player.Game.PerformDue(guild.Info.GuildId);
        if (GuildChat.Post(guild.Chat, request.Message, request.ClientGuid, player) is { } text) guild.LetBotReply(player.Game, text);
        return new();
    }
}
