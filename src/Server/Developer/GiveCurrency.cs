using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

public sealed class GiveCurrency : Handler<GiveCurrencyRequest, GiveCurrencyResponse>
{
    public override GiveCurrencyResponse Handle(GiveCurrencyRequest request, Player player)
    {
        player.Grant(new Reward(request.CurrencyId, LootItemType.Currency, request.CurrencyAmount));
        return new();
    }
}
