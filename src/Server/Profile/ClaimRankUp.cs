using QV.Protocol;

namespace QV.Server;

/// <summary>
/// Raises the player's rank as far as the experience allows, and pays each new rank. This happens only on request, so that
/// the client can celebrate it.
/// </summary>
public sealed class ClaimRankUp : Handler<ProfileClaimRankUpRequest, ProfileClaimRankUpResponse>
{
    public override ProfileClaimRankUpResponse Handle(ProfileClaimRankUpRequest request, Player player)
    {
        var ranks = new List<PlayerRankUp>();
        while (player.RankUp()) ranks.Add(new(player.Grant(player.Game.Rules.RankRewards.GetValueOrDefault(player.Stats.Level) ?? [])));
        player.MeetFirstFriends();
        return new(ranks);
    }
}
