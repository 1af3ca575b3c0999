using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Returns both sides of a match, as they are now.</summary>
public sealed class ShowGuildWarMatch : Handler<GuildWarMatchDetailsRequest, GuildWarMatchDetailsResponse>
{
    public override GuildWarMatchDetailsResponse Answer(GuildWarMatchDetailsRequest ask, Player player) => GuildWars.Need(player, ask.MatchId).DetailsFor(player, ask.MatchId);
}
