using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Writes into the chat that both guilds of a match share.</summary>
public sealed class PostGuildWarChat : Handler<GuildWarChatPostRequest, GuildWarMatchDetailsResponse>
{
    public override GuildWarMatchDetailsResponse Handle(GuildWarChatPostRequest request, Player player)
    {
        var match = GuildWars.Require(player, request.MatchId);
        // What bots have said by now comes first, since polls only return what comes after the last known message.
        if (match.IsRanked(player.Game)) player.Game.PerformDue(request.MatchId);
        if (GuildChat.Post(match.Chat, request.Message, request.ClientGuid, player) is { } text)
            SayInGuildWar.PlanReply(match, request.MatchId, text, player.Game);
        return match.DetailsFor(player, request.MatchId);
    }
}
