using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Gives one crate of every kind. They open by themselves.</summary>
public sealed class GiveAutoGachaGifts : Handler<GiveAutoGachaGiftsRequest, GiveAutoGachaGiftsResponse>
{
    public override GiveAutoGachaGiftsResponse Handle(GiveAutoGachaGiftsRequest request, Player player)
    {
        foreach (var id in player.Game.Config.Crates.Keys) player.Grant(new Reward(id, LootItemType.Crate, 1));
        return new();
    }
}
