using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>
/// Fills all balances of the player, those without a limit with a lot. Experience is left out, since each rank has its own rewards.
/// </summary>
public sealed class MaxOutCurrencies : Handler<MaxOutCurrenciesRequest, MaxOutCurrenciesResponse>
{
    private const long Most = 1_000_000;

    public override MaxOutCurrenciesResponse Handle(MaxOutCurrenciesRequest request, Player player)
    {
        var game = player.Game;
        foreach (var (id, balance) in player.Currencies.ToArray())
        {
            if (id == game.Config.Settings.XpCurrencyId || id == game.Config.VipSettings.VipXpCurrencyId) continue;
            var most = balance.Max > 0 ? Math.Min(balance.Max, Most) : Most;
            player.Grant(new Reward(id, LootItemType.Currency, Math.Max(0, most - player.AmountOf(id))));
        }
        return new();
    }
}
