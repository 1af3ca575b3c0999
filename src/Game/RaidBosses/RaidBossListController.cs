using System.Collections;
using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>
/// Lists the raid bosses of an activity. A press opens the boss, or its rewards when it is over. Changes of the profile update single rows,
/// which slide in and out.
/// </summary>
public sealed partial class RaidBossListController : SceneController<RaidBossListModel>, IUpdate
{
    private const string InfoButton = "raidBosses/infoButton";
    private const float FadeSeconds = 0.5f;

    /// <summary>The views of the rows, by the template of the bosses.</summary>
    private readonly Dictionary<string, ObjectPool> _rowAssets = [];

    private Routine? _eventInfoRoutine;
    private SceneObject? _info;
    private RaidBossClearAllEscapedButton? _clearEscapedButton;
    private bool _isSetUp;

    [Set] public required TableRect Table { get; init; }

    /// <summary>The inactive parent of what the table doesn't show.</summary>
    [Set] public required SceneObject Store { get; init; }

    /// <summary>The heading above the bosses. An activity can replace it.</summary>
    [Set] public required SceneObject SectionHeader { get; set; }

    /// <summary>Shown while there is no boss.</summary>
    [Set] public required SceneObject EmptyList { get; init; }

    [Set] public required Label EmptyListText { get; init; }

    /// <summary>Takes the place of <see cref="EmptyListText"/> if the filters hide a boss that hasn't escaped.</summary>
    [Set] public required SceneObject NoMatchText { get; init; }

    private static Data Data => ConfigManager.Data;

    private List<RaidBossListRow> Rows => Model.RaidBossRows;
    private RaidBossActivity Activity => Model.RaidBossActivity;

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return RaidBossRequests.SpawnSamples();
        callback(new RaidBossListModel(Data.RaidBossActivities.Keys.First()));
    }

    public override IEnumerator SetupAssetDependencies()
    {
        if (Activity.ListHeaderAssetId is { Length: > 0 } header)
        {
            AssetLoader.AddSync<ObjectTemplate>(Data.Assets[header]);
            TemplateUtilities.PrefetchAssets(AssetLoader, Activity.ListHeaderTemplatePrefetch);
        }
        // Bosses of any kind can appear while the list is open.
        foreach (var look in Data.RaidBosses.Values.Select(static boss => boss.ListAssetId).Distinct()) AssetLoader.AddSync<ObjectTemplate>(Data.Assets[look]);
        foreach (var boss in Data.RaidBosses.Values) TemplateUtilities.PrefetchAssets(AssetLoader, boss.ListTemplatePrefetch);
        // The first poll of a session may not have ended yet.
        if (ProfileManager.Player.RaidBosses is not { Count: > 0 })
            yield return ThriftServer.Instance.Send(RBListRequest.RequestWithPlayerRevisions(Model.RaidBossActivityId));
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        PollingManager.Instance.ForcePollAll();
        if (Activity.ListHeaderAssetId is { Length: > 0 } header)
        {
            var parts = AssetLoader.NeedAsset<ObjectTemplate>(header).Make(Store);
            _info = parts.GetBelow<RaidBossListInfoBannerAnchor>(inactiveToo: true).Live()?.Object;
            if (parts.GetBelow<RaidBossListSectionHeaderAnchor>(inactiveToo: true).Live() is { } heading) SectionHeader = heading.Object;
        }
        if (Activity.EmptyTextOverride is { } text && $"{text}" is { Length: > 0 } own) EmptyListText.Text = own;
        _clearEscapedButton = SectionHeader.GetBelow<RaidBossClearAllEscapedButton>(inactiveToo: true);
        _clearEscapedButton.Live()?.Object.GetOrAdd<DarkenButton>().Setup(_ => ClearAllEscaped());
        EventInfoRefresh();
        // The header can have a button of its own.
        if (Activity.InfoSceneLocation is { Length: > 0 } info && _info.Live()?.GetBelow<TemplateAssetSceneLocation>(inactiveToo: true).Live() is null)
            NavigationBar.RightContainer.Make(InfoButton).Need<DarkenButton>().Setup(_ =>
            {
                if (NavigationUtil.ModelForSceneLocation(info) is { } page) NavigationUtil.Open(page);
            }, null, "info");

        Rows.RemoveAll(static row => !row.IsActive || row.IsRemoving);
        _isSetUp = true;
        MergeRaidBosses();
        Table.DataSource = this;
        Table.ReloadDataAndUI();
        StartRoutine(SetupTutorial());
        yield break;
    }

    public override void ControllerDidAppear()
    {
        base.ControllerDidAppear();
        ReportList();
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        _eventInfoRoutine?.Stop();
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        _isSetUp = false;
        Table.SkipUpdateTableRect = true;
        Table.RecycleChildren(recycleAll: true);
    }

    public override void RefreshProfileViews()
    {
        Refresh();
        base.RefreshProfileViews();
    }

    /// <summary>Drops bosses that the release has removed.</summary>
    public override void ConfigChanged() => RefreshProfileViews();

    public void Update()
    {
        if (!_isSetUp) return;
        foreach (var row in Rows)
            if (row.NeedsUpdate) row.ShowBoss(immediate: true);
        if (_clearEscapedButton.Live() is { Object: var button })
        {
            var isClearable = Rows.Exists(static row => row.IsActive && !row.IsRemoving && row.Boss.GetState() == RaidBoss.State.Escaped);
            if (button.Active != isClearable) button.Active = isClearable;
        }
        if (Rows.RemoveAll(IsOver) > 0) Reload();
        else if (Rows.Exists(static row => row.IsRemoving)) Table.ReflowUI();
    }

    // --- Presses

    public void OnRaidBossPressed(RaidBossListRow row)
    {
        if (!row.IsActive || row.IsRemoving) return;
        Model.SelectedRaidBoss = row.Observable;
        var boss = RaidBossObservable.ForwardObservable(row.Observable);
        // Others may have fought it since the last poll.
        boss.RaidBossNeedsRefresh(null);
        var isOver = row.Boss.GetState() switch
        {
            RaidBoss.State.Killed or RaidBoss.State.Escaped or RaidBoss.State.Full => true,
            RaidBoss.State.Victory => row.Boss.IsMultiBossMember ? row.Boss.IsClaimable : row.Boss.IsDismissable,
            _ => false,
        };
        SceneManager.Instance.PushScene(isOver
            ? new RaidBossRewardsModel { RaidBossObservable = boss, UseNoScore = true, ShowAllTimeBest = false }
            : new RaidBossDetailsModel { RaidBossInstance = boss });
    }

    public void OnRaidBossClaimPressed(RaidBossListRow row)
    {
        if (!row.IsActive || row.IsRemoving) return;
        if (Model.SelectedRaidBoss?.RaidBoss.MultiBossParentId == row.Key) Model.SelectedRaidBoss = null;
        var delay = row.Boss.GetState() == RaidBoss.State.Victory ? 0 : ConfigManager.Data.Settings.RaidBossDismissDelaySeconds;
        if (delay > 0) StartRoutine(DismissAfter(row, delay));
        else row.RBClaim();
    }

    private static IEnumerator DismissAfter(RaidBossListRow row, double seconds)
    {
        yield return Wait.Seconds((float)seconds);
        // Another press may have dismissed it.
        if (row.IsActive && !row.IsRemoving) row.RBClaim();
    }

    public void ClearAllEscaped()
    {
        foreach (var row in Rows.Where(static row => row.Boss.GetState() == RaidBoss.State.Escaped)) OnRaidBossClaimPressed(row);
    }

    protected override void OnDestroyed()
    {
        foreach (var pool in _rowAssets.Values) pool.Destroy();
        base.OnDestroyed();
    }

    // --- The activity's event

    private void EventInfoRefresh()
    {
        _eventInfoRoutine?.Stop();
        var info = Activity.Gate2 is { } gate ? UnlockUtils.GetEventInfo(gate, unionPhases: false) : EventInfo.NonEvent;
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title, sortFilterButtonAction: _ =>
            new ModalAnswer<bool>(set => ModalManager.Instance.PushModal(new BossFilterModalModel { OnNewFiltersSet = () => set(true) }))
                .Then(this, _ => HandleNewFilterSet()), isSortOn: BossFilterHelper.HasSetFilters);
        NavigationBar.ShowCurrencies(info is { Phase: EventPhase.NonEvent or EventPhase.Main } ? Activity.DisplayCurrencyIds : []);
        if (info is { Phase: not EventPhase.NonEvent }) _eventInfoRoutine = StartRoutine(WaitForPhase(info.EndTime));
        foreach (var part in new[] { _info, SectionHeader })
            foreach (var view in part.Live()?.GetAllBelow<RaidBossActivityView>(inactiveToo: true) ?? [])
                view.Setup(Activity, AssetLoader, Activity.ListHeaderTemplateIds);
    }

    private IEnumerator WaitForPhase(DateTime end)
    {
        const double Interval = 0.5;
        do yield return Wait.Seconds(Interval);
        while (ServerTimeManager.Instance.GetUTC() <= end);
        EventInfoRefresh();
    }

    // --- The bosses

    private void HandleNewFilterSet()
    {
        if (!_isSetUp) return;
        NavigationBar.UpdateSortIcon(BossFilterHelper.HasSetFilters);
        Table.RecycleChildren(recycleAll: true);
        Model.RaidBossRows = [];
        MergeRaidBosses();
        Reload();
        ReportList();
    }

    private void Refresh()
    {
        if (!_isSetUp) return;
        if (MergeRaidBosses()) Reload();
        ReportList();
    }

    private void Reload()
    {
        var isEmpty = !EmptyList.Active;
        Table.ReloadDataAndUI();
        if (!isEmpty || !EmptyList.Active) return;
        var look = EmptyList.GetOrAdd<Group>();
        look.Opacity = 0;
        look.FadeTo(1, FadeSeconds);
    }

    /// <summary>Updates the rows of known bosses, adds new ones, and removes those that are gone.</summary>
    /// <returns>Whether the table has to be reloaded.</returns>
    private bool MergeRaidBosses()
    {
        var bosses = (ProfileManager.Player.RaidBosses ?? []).Where(boss => !boss.Claimed && IsInActivity(boss)).ToLookup(BossFilterHelper.IsHidden);
        var shown = new Dictionary<string, RaidBoss>();
        foreach (var boss in bosses[false]) shown.TryAdd(boss.MultiBossParentId, boss);
        NoMatchText.Active = bosses[true].Any(static boss => boss.GetState() != RaidBoss.State.Escaped);
        EmptyListText.Object.Active = !NoMatchText.Active;
        var order = Rows.ToList();
        // A new release may have removed bosses while another screen covered the list.
        Rows.RemoveAll(static row => row.Boss.ConfigRaidBoss is null);
        foreach (var row in Rows)
        {
            if (shown.Remove(row.Key, out var boss)) row.Update(boss);
            else if (row.IsActive && !row.IsRemoving) row.Remove(RaidBossListRow.AnimationState.Removed);
        }
        Rows.AddRange(shown.Values.OrderBy(static boss => boss.SpawnTime.ToDateTime()).Select(static boss => new RaidBossListRow(boss)));
        Model.RaidBossRows = BossFilterHelper.SortRaidBossList(Rows);
        return !order.SequenceEqual(Rows);
    }

    private bool IsInActivity(RaidBoss boss)
    {
        // The series may have a newer copy of the boss, from its page.
        if (boss.ConfigRaidBoss is not { } config || boss.IsMultiBossMember && boss.MultiBossParent?.Current?.Id != boss.Id) return false;
        if (Model.SelectedRaidBoss?.RaidBoss.MultiBossParentId == boss.MultiBossParentId) return true;
        return config.RaidBossActivity?.RaidBossListIds is not { } lists || lists.Exists(id => Activity.RaidBossListIds?.Contains(id) == true);
    }

    /// <summary>Rows leave the list when they have slid out and the server has answered. Bosses that it has refused to pay return.</summary>
    private bool IsOver(RaidBossListRow row)
    {
        if (row.State == RaidBossListRow.AnimationState.Removed) return true;
        if (!row.IsDismissed) return false;
        if (row.TakeFailures() is { Count: > 0 } failures) RaidBossErrors.Show(failures[0]);
        // Other bosses of a series, and those that were refused, get a new row.
        StartRoutine(MergeLater());
        return true;
    }

    private IEnumerator MergeLater()
    {
        yield return null;
        Refresh();
    }

    private void ReportList() => Analytics.Instance.RaidBossListView(Activity, Rows.ConvertAll(static row => row.Boss));
}
