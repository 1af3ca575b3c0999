using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Shows the result of the last match again.</summary>
public sealed class GuildWarResetMatchResultViewed : Handler<GuildWarResetMatchResultViewedRequest, GuildWarResetMatchResultViewedResponse>
{
    public override GuildWarResetMatchResultViewedResponse Handle(GuildWarResetMatchResultViewedRequest request, Player player)
    {
        if (player.Profile.GuildWars?.Values.FirstOrDefault(war => war.PreviousMatchId == request.MatchId) is not { } war)
            throw new Refusal($"the player's last match isn't {request.MatchId}");
        war.PreviousMatchResultsViewed = false;
        return new();
    }
}
