using QV.Protocol;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Creates a raid boss, even while its activity is closed.</summary>
public sealed class SpawnRaidBoss : Handler<SpawnRaidBossRequest, SpawnRaidBossResponse>
{
    public override SpawnRaidBossResponse Answer(SpawnRaidBossRequest ask, Player player)
    {
        if (!player.Realm.Config.RaidBosses.ContainsKey(ask.RaidBossId)) throw new Refusal(ErrorReason.RequestSpecific, $"there is no raid boss {ask.RaidBossId}");
        RaidBosses.Spawn(player, ask.RaidBossId, ask.Level);
        return new();
    }
}
