using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Raises the player by some ranks, without their rewards. Stops at the highest one.</summary>
public sealed class LevelUp : Handler<LevelUpRequest, LevelUpResponse>
{
    public override LevelUpResponse Handle(LevelUpRequest request, Player player)
    {
        var (curve, experience) = (player.Game.Config.PlayerLevelCurve, player.Game.Config.Settings.XpCurrencyId);
        for (var ranks = request.NumberOfLevels; ranks > 0 && player.Stats.Level + 1 < curve.Count; ranks--)
        {
            var missing = curve[player.Stats.Level + 1].Xp - player.AmountOf(experience);
            if (missing > 0) player.Grant(new Reward(experience, LootItemType.Currency, missing));
            player.RankUp();
        }
        return new();
    }
}
