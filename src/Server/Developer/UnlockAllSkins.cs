using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

public sealed class UnlockAllSkins : Handler<UnlockAllSkinsRequest, UnlockAllSkinsResponse>
{
    public override UnlockAllSkinsResponse Handle(UnlockAllSkinsRequest request, Player player)
    {
        foreach (var id in player.Game.Config.Skins.Keys)
            if (player.AmountOf(LootItemType.Skin, id) == 0) player.Grant(new Reward(id, LootItemType.Skin, 1));
        return new();
    }
}
