using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Remembers that the player has seen the result of the last match.</summary>
public sealed class ViewGuildWarMatchResults : Handler<GuildWarMatchViewedResultsRequest, GuildWarMatchViewedResultsResponse>
{
    public override GuildWarMatchViewedResultsResponse Handle(GuildWarMatchViewedResultsRequest request, Player player)
    {
        if (player.Profile.GuildWars?.Values.FirstOrDefault(war => war.PreviousMatchId == request.MatchId) is { } war) war.PreviousMatchResultsViewed = true;
        return new();
    }
}
