using QV.Protocol.Guild;

namespace QV.Server;

public sealed class PostGuildChat : Handler<GuildChatPostRequest, GuildChatPostResponse>
{
    private const int LongestGuid = 64;

    public override GuildChatPostResponse Handle(GuildChatPostRequest request, Player player)
    {
        var (game, guild) = (player.Game, player.RequireGuild());
        var text = PlayerTexts.Check(request.Message, player);
        if (text.Length == 0 || TextLength.IsTooLong(text, game.Config.GuildSettings.MaxChatMessageLength) || request.ClientGuid.Length is 0 or > LongestGuid)
            throw new Refusal("the message is empty or too long");
        var same = guild.Chat.Find(line => line.Id == request.ClientGuid);
        // The message is already stored when the request is retried.
        if (same?.Sender.GamerId == player.Id) return new();
        guild.Write(game, new(game.Time, player.Card, same is null ? request.ClientGuid : Guid.NewGuid().ToString()) { Message = text });
        guild.LetBotReply(game, text);
        return new();
    }
}
