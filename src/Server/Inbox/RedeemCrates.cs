using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Opens all crates of the player.</summary>
public sealed class RedeemCrates : Handler<CrateRedeemRequest, CrateRedeemResponse>
{
    /// <summary>More stay closed until the next request, so that the response doesn't become too large.</summary>
    private const int MaxCrates = 20;

    public override CrateRedeemResponse Handle(CrateRedeemRequest request, Player player)
    {
        var closed = (player.Profile.Crates ?? []).Where(crate => player.IsKnown(LootItemType.Crate, crate.Key))
            .SelectMany(static crate => Enumerable.Repeat(crate.Key, (int)Math.Clamp(crate.Value, 0, MaxCrates))).Take(MaxCrates).ToList();
        return new([.. closed.Select(id => Open(id, player))]);
    }

    private static CrateResult Open(string id, Player player)
    {
        player.TryPay(LootItemType.Crate, id, 1);
        var rewards = player.Grant(player.Spin(id, player.Game.Rules.Crates.GetValueOrDefault(id)));
        return new(id, [.. rewards.Select(static reward => reward.Type)], [.. rewards.Select(static reward => reward.Id)],
            [.. rewards.Select(static reward => (int)reward.Amount)]);
    }
}
