using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Creates a raid boss, even while its activity is closed.</summary>
public sealed class SpawnRaidBoss : Handler<SpawnRaidBossRequest, SpawnRaidBossResponse>
{
    public override SpawnRaidBossResponse Handle(SpawnRaidBossRequest request, Player player)
    {
        if (!player.Game.Config.RaidBosses.ContainsKey(request.RaidBossId)) throw new Refusal($"there is no raid boss {request.RaidBossId}");
        RaidSpawns.Spawn(player, request.RaidBossId, request.Level);
        return new();
    }
}
