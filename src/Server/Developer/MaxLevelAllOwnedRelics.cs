using QV.Protocol.Debug;

namespace QV.Server;

public sealed class MaxLevelAllOwnedRelics : Handler<MaxLevelAllOwnedRelicsRequest, MaxLevelAllOwnedRelicsResponse>
{
    public override MaxLevelAllOwnedRelicsResponse Handle(MaxLevelAllOwnedRelicsRequest request, Player player)
    {
        foreach (var relic in player.Relics.Values) relic.Level = Math.Max(0, relic.ConfigRelic.LevelMax);
        player.Link();
        return new();
    }
}
