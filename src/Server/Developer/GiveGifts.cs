using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Gives ten presents of every kind, to send to guild members.</summary>
public sealed class GiveGifts : Handler<GiveGiftsRequest, GiveGiftsResponse>
{
    public override GiveGiftsResponse Handle(GiveGiftsRequest request, Player player)
    {
        foreach (var id in player.Game.Config.Gifts.Keys) player.Grant(new Reward(id, LootItemType.Gift, 10));
        return new();
    }
}
