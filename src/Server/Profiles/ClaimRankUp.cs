using QV.Protocol;

namespace QV.Server;

/// <summary>Pays each rank once, however many were gained since the last time.</summary>
[Path(ProtocolConstants.ProfileClaimRankUpUrl)]
public sealed class ClaimRankUp : Handler<ProfileClaimRankUpRequest, ProfileClaimRankUpResponse>
{
    public override ProfileClaimRankUpResponse Answer(ProfileClaimRankUpRequest ask, Player player)
    {
        var ranks = new List<PlayerRankUp>();
        while (player.Notes.PaidLevel < player.Stats.Level)
            if (player.Realm.Rules.RankRewards.TryGetValue(++player.Notes.PaidLevel, out var rewards)) ranks.Add(new(rewards));
        foreach (var rank in ranks) player.Grant(rank.Rewards);
        return new(ranks);
    }
}
