using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

public sealed class GiveCurrency : Handler<GiveCurrencyRequest, GiveCurrencyResponse>
{
    public override GiveCurrencyResponse Answer(GiveCurrencyRequest ask, Player player)
    {
        player.Grant(new Reward(ask.CurrencyId, LootItemType.Currency, ask.CurrencyAmount));
        return new();
    }
}
