using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Pays the seasons that have ended, without the delay for battles that began in time.</summary>
public sealed class ClearShadowLeaderboards : Handler<ClearShadowLeaderboardsRequest, ClearShadowLeaderboardsResponse>
{
    public override ClearShadowLeaderboardsResponse Handle(ClearShadowLeaderboardsRequest request, Player player)
    {
        player.Game.Database.Run("UPDATE divisions SET closes = ?1 WHERE ends <= ?1 AND closes > ?1", player.Game.UnixSeconds);
        player.Game.SettleSeasons();
        player.UpdateStandings();
        return new();
    }
}
