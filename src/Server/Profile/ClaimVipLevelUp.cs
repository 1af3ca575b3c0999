using QV.Protocol.Vip;

namespace QV.Server;

/// <summary>Raises the VIP level. As with ranks, this happens only on request, so that the client can celebrate it.</summary>
public sealed class ClaimVipLevelUp : Handler<VipClaimLevelUpRequest, VipClaimLevelUpResponse>
{
    public override VipClaimLevelUpResponse Handle(VipClaimLevelUpRequest request, Player player)
    {
        var (curve, levels) = (player.Game.Config.VipLevelCurve, new List<VipLevelUpInfo>());
        var experience = player.AmountOf(player.Game.Config.VipSettings.VipXpCurrencyId);
        while (player.Stats.VipLevel + 1 < curve.Count && experience >= curve[player.Stats.VipLevel + 1].Xp)
            levels.Add(new(++player.Stats.VipLevel, experience));
        player.CompleteTeams();
        return new(levels);
    }
}
