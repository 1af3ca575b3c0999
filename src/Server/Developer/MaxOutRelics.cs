using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Gives one relic of every kind.</summary>
public sealed class MaxOutRelics : Handler<MaxOutRelicsRequest, MaxOutRelicsResponse>
{
    public override MaxOutRelicsResponse Handle(MaxOutRelicsRequest request, Player player)
    {
        foreach (var id in player.Game.Config.Relics.Keys) player.Grant(new Reward(id, LootItemType.Relic, 0));
        return new();
    }
}
