using QV.Protocol.Debug;

namespace QV.Server;

public sealed class RefreshRaidBossList : Handler<RefreshRaidBossListRequest, RefreshRaidBossListResponse>
{
    public override RefreshRaidBossListResponse Handle(RefreshRaidBossListRequest request, Player player)
    {
        player.UpdateRaidBosses();
        return new();
    }
}
