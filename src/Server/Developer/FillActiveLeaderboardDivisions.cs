using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Enters the player on all leaderboards. Rivals fill their divisions by themselves.</summary>
public sealed class FillActiveLeaderboardDivisions : Handler<FillActiveLeaderboardDivisionsRequest, FillActiveLeaderboardDivisionsResponse>
{
    public override FillActiveLeaderboardDivisionsResponse Handle(FillActiveLeaderboardDivisionsRequest request, Player player)
    {
        player.ScoreBattle(points: 1, player.Game.Now);
        return new();
    }
}
