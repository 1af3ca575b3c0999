using System.Collections;
using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Lists the player's raid bosses. A press opens the boss, or its rewards when it is over.</summary>
public sealed class RaidBossListController : SceneController<RaidBossListModel>
{
    [Set] public required SceneObject List { get; init; }

    /// <summary>Visible while there is no boss.</summary>
    [Set] public required SceneObject EmptyList { get; init; }

    [Set] public required string RowTemplate { get; init; }

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return RaidBossRequests.SpawnSamples();
        callback(new RaidBossListModel(ConfigManager.Data.RaidBossActivities.Keys.First()));
    }

    public override IEnumerator SetupAssetDependencies()
    {
        yield return ThriftServer.Instance.Send(RBListRequest.RequestWithPlayerRevisions(Model!.RaidBossActivity.RaidBossActivityId));
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        var bosses = ProfileManager.Player!.RaidBossesForActivity(Model!.RaidBossActivity.RaidBossActivityId);
        foreach (var boss in bosses.OrderBy(static boss => boss.GetState())) List.Make(RowTemplate).Need<RaidBossListRow>().Setup(boss, () => StartRoutine(Open(boss)));
        EmptyList.Active = bosses.Count == 0;
        yield break;
    }

    /// <summary>Opens the boss as it is now: others may have fought it meanwhile.</summary>
    private static IEnumerator Open(RaidBoss boss)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        var details = ThriftServer.Instance.SendWithErrors(new RBDetailsRequest(boss.Id) { Revision = boss.Revision });
        yield return details;
        if (details.Error is { } error)
        {
            ErrorPopup.ShowAlertOne(RaidBossErrors.ErrorTitleForResponseErrorReason(error.ErrorReason), RaidBossErrors.ErrorDetailsForResponseErrorReason(error.ErrorReason), $"{LocalizedButtonStrings.OK_UPPERCASE}");
            yield break;
        }
        var shown = new RaidBossObservable(boss);
        shown.RaidBossDidChange(details.Payload!.RaidBoss, details.Payload.Participants, sourceId: null, playersToRally: null);
        SceneManager.Instance.PushScene(shown.RaidBoss.IsOngoing ? new RaidBossDetailsModel { RaidBossInstance = shown } : new RaidBossRewardsModel { RaidBossObservable = shown });
    }
}
