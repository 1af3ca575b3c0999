using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Returns both sides of a match, as they are now.</summary>
public sealed class ShowGuildWarMatch : Handler<GuildWarMatchDetailsRequest, GuildWarMatchDetailsResponse>
{
    public override GuildWarMatchDetailsResponse Handle(GuildWarMatchDetailsRequest request, Player player) => GuildWars.Require(player, request.MatchId).DetailsFor(player, request.MatchId);
}
