using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Shows the standings of the season again.</summary>
public sealed class GuildWarResetSeasonResultViewed : Handler<GuildWarResetSeasonResultViewedRequest, GuildWarResetSeasonResultViewedResponse>
{
    public override GuildWarResetSeasonResultViewedResponse Handle(GuildWarResetSeasonResultViewedRequest request, Player player)
    {
        DebugGuildWars.RequireWar(player, request.ActivityId).SeasonResultsViewed = false;
        return new();
    }
}
