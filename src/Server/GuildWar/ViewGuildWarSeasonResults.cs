using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Remembers that the player has seen the standings of a season that has ended.</summary>
public sealed class ViewGuildWarSeasonResults : Handler<GuildWarSeasonViewedResultsRequest, GuildWarSeasonViewedResultsResponse>
{
    public override GuildWarSeasonViewedResultsResponse Handle(GuildWarSeasonViewedResultsRequest request, Player player)
    {
        if (player.Profile.GuildWars?.GetValueOrDefault(request.ActivityId) is { State: GuildWarInfoState.SeasonEnded } war) war.SeasonResultsViewed = true;
        return new();
    }
}
