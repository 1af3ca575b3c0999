using System.Collections;
using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Lists the player's raid bosses. A press opens the boss, or its rewards when it is over.</summary>
public sealed class RaidBossListController : SceneController<RaidBossListModel>
{
    private readonly List<RaidBossListRow> _rows = [];

    /// <summary>The listed bosses as they are shown.</summary>
    private List<(string, int, RaidBoss.State)> _shown = [];

    [Set] public required SceneObject List { get; init; }

    /// <summary>Visible while there is no boss.</summary>
    [Set] public required SceneObject EmptyList { get; init; }

    [Set] public required string RowTemplate { get; init; }

    /// <summary>The last row of the list. Removes all bosses that have escaped.</summary>
    [Set] public required DarkenButton ClearButton { get; init; }

    private List<RaidBoss> Bosses => ProfileManager.Player!.RaidBossesForActivity(Model!.RaidBossActivity.RaidBossActivityId);

    private IEnumerable<RaidBoss> Escaped => Bosses.Where(static boss => boss.GetState() == RaidBoss.State.Escaped);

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
        ClearButton.Setup(_ => StartRoutine(ClearAllEscaped()));
        ShowBosses();
        StartRoutine(PollBosses());
        yield break;
    }

    private void ShowBosses()
    {
        // Unchanged rows stay, since the player may be pressing one.
        var now = Bosses.ConvertAll(static boss => (boss.Id, boss.Revision, boss.GetState()));
        if (_rows.Count > 0 && now.SequenceEqual(_shown)) return;
        _shown = now;
        foreach (var row in _rows) row.Object.Destroy();
        _rows.Clear();
        foreach (var boss in Bosses.OrderBy(static boss => boss.GetState()))
        {
            var row = List.Make(RowTemplate).Need<RaidBossListRow>();
            row.Setup(boss, () => StartRoutine(Open(boss)));
            _rows.Add(row);
        }
        ClearButton.Object.Active = Escaped.Any();
        ClearButton.Object.SiblingIndex = List.Children.Count - 1;
        EmptyList.Active = _rows.Count == 0;
    }

    /// <summary>Updates the list while it is open, since others fight the bosses too.</summary>
    private IEnumerator PollBosses()
    {
        while (true)
        {
            yield return Wait.Seconds((float)ConfigManager.Data.PollSettings.RaidBossIntervalFrequentSeconds);
            var list = ThriftServer.Instance.Send(RBListRequest.RequestWithPlayerRevisions(Model!.RaidBossActivity.RaidBossActivityId), muteError: true);
            yield return list;
            if (!list.Failed) ShowBosses();
        }
    }

    private IEnumerator ClearAllEscaped()
    {
        // Bosses that the server keeps stay in the list.
        foreach (var boss in Escaped.ToList()) yield return ThriftServer.Instance.SendWithErrors(new RBClaimRequest(boss.Id)).Blocking();
        ShowBosses();
    }

    /// <summary>Opens the boss as it is now: others may have fought it meanwhile.</summary>
    private static IEnumerator Open(RaidBoss boss)
    {
        var details = ThriftServer.Instance.SendWithErrors(new RBDetailsRequest(boss.Id) { Revision = boss.Revision });
        yield return details.Blocking();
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
