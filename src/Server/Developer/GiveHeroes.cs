using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Gives one hero of every kind, and room for all of them, since no mission starts with a full collection.</summary>
public sealed class GiveHeroes : Handler<GiveHeroesRequest, GiveHeroesResponse>
{
    public override GiveHeroesResponse Handle(GiveHeroesRequest request, Player player)
    {
        foreach (var id in player.Game.Config.Heroes.Keys) player.Grant(new Reward(id, LootItemType.Hero, 0));
        while (player.Heroes.Count >= player.Stats.MaxHeroes) RaiseHeroCapacity.Raise(player);
        return new();
    }
}
