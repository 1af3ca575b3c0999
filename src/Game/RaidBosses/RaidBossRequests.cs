using System.Collections;
using QV.Protocol.Debug;
using QV.Protocol.RB;

namespace QV;

internal static class RaidBossRequests
{
    /// <summary>Creates a boss of each kind, for screens that are started on their own.</summary>
    public static IEnumerator SpawnSamples()
    {
        foreach (var boss in ConfigManager.Data.RaidBosses.Keys) yield return ThriftServer.Instance.Send(new SpawnRaidBossRequest(boss, level: 0));
    }

    extension(RBListRequest)
    {
        /// <summary>Requests the player's raid bosses, and sends the versions that the client has.</summary>
        /// <param name="recalculateForActivityId">The activity whose list is shown, or null.</param>
        public static RBListRequest RequestWithPlayerRevisions(string? recalculateForActivityId)
        {
            var request = new RBListRequest { RecalculateList = recalculateForActivityId is not null };
            if (recalculateForActivityId is not null) request.RecalculateForActivityId = recalculateForActivityId;
            if (ProfileManager.Player?.RaidBosses is not { } bosses) return request;
            request.Revisions = [];
            foreach (var boss in bosses) request.Revisions[boss.Id] = boss.Revision;
            return request;
        }
    }
}
