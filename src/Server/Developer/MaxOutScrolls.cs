using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Gives many scrolls of every kind.</summary>
public sealed class MaxOutScrolls : Handler<MaxOutScrollsRequest, MaxOutScrollsResponse>
{
    public override MaxOutScrollsResponse Handle(MaxOutScrollsRequest request, Player player)
    {
        foreach (var id in player.Game.Config.Scrolls.Keys) player.Grant(new Reward(id, LootItemType.Scroll, 99));
        return new();
    }
}
