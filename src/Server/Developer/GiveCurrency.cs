using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Gives or takes a currency. A balance never falls below 0.</summary>
public sealed class GiveCurrency : Handler<GiveCurrencyRequest, GiveCurrencyResponse>
{
    public override GiveCurrencyResponse Handle(GiveCurrencyRequest request, Player player)
    {
        var id = request.CurrencyId;
        if (!player.Game.Config.Currencies.ContainsKey(id)) throw new Refusal($"there is no currency {id}");
        player.Grant(new Reward(id, LootItemType.Currency, Math.Max(request.CurrencyAmount, -player.AmountOf(id))));
        return new();
    }
}
