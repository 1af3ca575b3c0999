using QV.Protocol;

namespace QV.Server;

/// <summary>Experience makes a new rank only when the player asks for it, so that the game can celebrate it. Each rank on the way pays.</summary>
public sealed class ClaimRankUp : Handler<ProfileClaimRankUpRequest, ProfileClaimRankUpResponse>
{
    public override ProfileClaimRankUpResponse Answer(ProfileClaimRankUpRequest ask, Player player)
    {
        var ranks = new List<PlayerRankUp>();
        while (player.Rise()) ranks.Add(new(player.Grant(player.Realm.Rules.RankRewards.GetValueOrDefault(player.Stats.Level) ?? [])));
        return new(ranks);
    }
}
