using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Pays the prizes of the last seasons again.</summary>
public sealed class UnclaimLeaderboardRewards : Handler<UnclaimLeaderboardRewardsRequest, UnclaimLeaderboardRewardsResponse>
{
    public override UnclaimLeaderboardRewardsResponse Handle(UnclaimLeaderboardRewardsRequest request, Player player)
    {
        player.Game.Database.Run("UPDATE standings SET paid = 0 WHERE entrant = ?1", player.Id);
        player.Notes.LastPayments.Clear();
        player.UpdateStandings();
        return new();
    }
}
