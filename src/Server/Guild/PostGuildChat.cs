using QV.Profile;
using QV.Protocol.Guild;

namespace QV.Server;

/// <summary>Adds a message to the guild's chat. The oldest ones go when there are more than clients show.</summary>
public sealed class PostGuildChat : Handler<GuildChatPostRequest, GuildChatPostResponse>
{
    private const int MinHistory = 50;

    public override GuildChatPostResponse Handle(GuildChatPostRequest request, Player player)
    {
        var (guild, settings) = (player.FindGuild(), player.Game.Config.GuildSettings);
        if (guild is null) throw new Refusal("the player is in no guild");
        var text = request.Message.Trim();
        if (text.Length == 0 || (settings.MaxChatMessageLength > 0 && text.Length > settings.MaxChatMessageLength)) throw new Refusal("the message is empty or too long");
        // The message is already stored when the request is retried.
        if (guild.Chat.Exists(message => message.ClientGuid == request.ClientGuid)) return new();
        guild.Chat.Add(new GuildChatMessage(player.Game.Time, player.Card, text, request.ClientGuid));
        var tooMany = guild.Chat.Count - Math.Max(MinHistory, settings.MaxChatDisplayHistory);
        if (tooMany > 0) guild.Chat.RemoveRange(0, tooMany);
        return new();
    }
}
