using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Enters the player on all leaderboards. Rivals fill their leagues by themselves.</summary>
public sealed class FillActiveLeaderboardLeagues : Handler<FillActiveLeaderboardLeaguesRequest, FillActiveLeaderboardLeaguesResponse>
{
    public override FillActiveLeaderboardLeaguesResponse Handle(FillActiveLeaderboardLeaguesRequest request, Player player)
    {
        player.ScoreBattle(points: 1, player.Game.Now);
        return new();
    }
}
