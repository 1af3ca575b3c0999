using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

public sealed class VipAddXp : Handler<VipAddXpRequest, VipAddXpResponse>
{
    public override VipAddXpResponse Handle(VipAddXpRequest request, Player player)
    {
        player.Grant(new Reward(player.Game.Config.VipSettings.VipXpCurrencyId, LootItemType.Currency, Math.Max(0, request.Amount)));
        return new();
    }
}
