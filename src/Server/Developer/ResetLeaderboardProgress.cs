using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Removes the player from all leaderboards. The next season begins in the lowest league.</summary>
public sealed class ResetLeaderboardProgress : Handler<ResetLeaderboardProgressRequest, ResetLeaderboardProgressResponse>
{
    public override ResetLeaderboardProgressResponse Handle(ResetLeaderboardProgressRequest request, Player player)
    {
        player.Game.Standings.RemovePlayer(player.Id);
        player.Notes.UsualScores.Clear();
        player.Notes.LastPayments.Clear();
        player.Profile.ProvisionalLeaderboardPlacements = [];
        player.UpdateStandings();
        return new();
    }
}
