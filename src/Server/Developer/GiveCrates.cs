using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Gives several crates of every kind.</summary>
public sealed class GiveCrates : Handler<GiveCratesRequest, GiveCratesResponse>
{
    public override GiveCratesResponse Handle(GiveCratesRequest request, Player player)
    {
        foreach (var id in player.Game.Config.Crates.Keys) player.Grant(new Reward(id, LootItemType.Crate, 5));
        return new();
    }
}
