using System.Collections;
using QV.Protocol.Debug;
using QV.Protocol.RB;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

internal static class RaidBossRequests
{
    /// <summary>Creates a boss of each kind, for screens that are started on their own.</summary>
    public static IEnumerator SpawnSamples()
    {
        foreach (var boss in ConfigManager.Data.RaidBosses.Values.Where(static boss => !boss.IsMultiBoss))
            yield return ThriftServer.Instance.Send(new SpawnRaidBossRequest(boss.RaidBossId, level: 1));
        // Adds the series.
        yield return ThriftServer.Instance.Send(RBListRequest.RequestWithPlayerRevisions(null));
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

    extension(RaidBoss boss)
    {
        /// <summary>
        /// Claims the rewards of a boss that was defeated, or removes one that is over from the list. For a series, this includes all of its
        /// bosses that are over.
        /// </summary>
        public List<ThriftServer.ResponseWithErrors<RBClaimResponse>> RequestClaims()
        {
            List<RaidBoss> bosses = boss.IsMultiBossMember && boss.MultiBossParent is { } group ? [.. group.Dismissable] : [boss];
            var claims = new List<ThriftServer.ResponseWithErrors<RBClaimResponse>>();
            foreach (var claimed in bosses.Where(static claimed => !claimed.ShouldNotClaim && !claimed.Claimed))
            {
                claimed.Claimed = true;
                var response = ThriftServer.Instance.SendWithErrors(new RBClaimRequest(claimed.Id), muteError: true);
                response.ResponseFinishedEvent += (_, answer) =>
                {
                    claimed.Claimed = answer.Payload is not null;
                    // The player may have left the screen, and opened the list again without the boss.
                    if (!claimed.Claimed) SceneManager.Instance.RefreshProfile();
                };
                claims.Add(response);
                if (claimed.GetState() == RaidBoss.State.Victory) Analytics.Instance.RaidBossClaim(new(claimed));
                else Analytics.Instance.RaidBossDismiss(claimed);
            }
            return claims;
        }

        /// <summary>Whether a screen shows this boss.</summary>
        public bool VisibleInSceneModel(SceneModel? model) => model switch
        {
            RaidBossListModel => true,
            RaidBossDetailsModel details => details.RaidBossInstance.RaidBoss.Id == boss.Id,
            RaidBossRewardsModel rewards => rewards.RaidBossObservable.RaidBoss.Id == boss.Id,
            RaidBossRallySelectionModel rally => rally.RaidBossObservable.RaidBoss.Id == boss.Id,
            RaidBossTeamIntelSceneModel intel => intel.RaidBoss.Id == boss.Id,
            _ => false,
        };
    }
}
