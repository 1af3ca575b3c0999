using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The missions of a dungeon below its banner. While the dungeon's event runs, the screen follows its phases.
/// </summary>
public sealed partial class DungeonQuestController : SceneController<DungeonQuestSceneModel>
{
    private const double CheckSeconds = 0.5;

    private Routine? _refreshRoutine;
    private DarkenButton? _infoButton;
    private bool _isFirstRefresh = true, _setupComplete;

    /// <summary>The template of the button that opens the dungeon's information.</summary>
    [Set] public required string InfoButtonTemplate { get; init; }

    private static Data Data => ConfigManager.Data;

    private DungeonQuest Dungeon => Model.DungeonQuest;

    public override SceneModel DebugSceneModel() =>
        new DungeonQuestSceneModel(Data.DungeonQuests.Keys.First(static id => !new DungeonQuestSceneModel(id).IsOver));

    public override IEnumerator SetupAssetDependencies()
    {
        TemplateUtilities.PrefetchAssets(AssetLoader, Dungeon.TemplatePrefetch);
        AssetLoader.AddSync<ObjectTemplate>(Data.Assets[Dungeon.AssetId]);
        _missionIds = Data.DungeonQuestMissionIdsLookup[Dungeon.DungeonQuestId].MissionIds;
        foreach (var id in _missionIds) AssetLoader.AddSync<ObjectTemplate>(Data.Assets[GetMissionRowAssetId(Data.Missions[id])]);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        ChromeManager.Instance.Cards.OptimizeAllPoolsForUI(ObjectPool.DEFAULT_AUTO_INACTIVE_COUNT, MainPanel!);
        SetupTable();
        ScrollToNextMission();
        Refresh();
        _setupComplete = true;
        StartRoutine(SetupTutorial());
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    public override IEnumerator ControllerWillDisappear()
    {
        TableRect.SkipUpdateTableRect = true;
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        TableRect.RecycleChildren(recycleAll: true);
        ChromeManager.Instance.Cards.ResetOptimizeAllPoolsForUI();
    }

    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (_setupComplete) Refresh();
        yield break;
    }

    public override void ConfigChanged()
    {
        if (_setupComplete) StartRoutine(ShowRelease());
    }

    private IEnumerator ShowRelease()
    {
        TableRect.SkipUpdateTableRect = true;
        yield return ReloadAssets();
        if (!AssetLoader.Done) yield break;
        var position = TableRect.VerticalNormalizedPosition;
        ClearTable();
        SetupTable();
        TableRect.VerticalNormalizedPosition = position;
        TableRect.SkipUpdateTableRect = false;
        Refresh();
    }

    /// <summary>Shows the current phase of the dungeon's event, and waits for the next one.</summary>
    public void Refresh()
    {
        if (!AssetLoader.Done) return;
        _refreshRoutine?.Stop();
        var info = new ActivityState(Dungeon.Gate2).Event;
        SetupNavigationBarInfo(info);
        if (info is { Phase: not EventPhase.NonEvent })
        {
            if (!_isFirstRefresh) RefreshMissionCells();
            _isFirstRefresh = false;
            _refreshRoutine = StartRoutine(RefreshCR(info.EndTime));
        }
        ConfigureDungeonQuestBannerCell(_infoSection);
        ConfigureDungeonQuestBannerCell(_missionSectionHeader);
    }

    private IEnumerator RefreshCR(DateTime refreshDatetime)
    {
        do yield return Wait.Seconds(CheckSeconds);
        while (ServerTimeManager.Instance.GetUTC() <= refreshDatetime);
        Refresh();
    }

    private void ConfigureDungeonQuestBannerCell(SceneObject? obj) =>
        obj.Live()?.GetBelow<DungeonQuestView>(inactiveToo: true)?.Setup(Dungeon, AssetLoader, Dungeon.TemplateIds);

    private void SetupNavigationBarInfo(EventInfo? eventInfo)
    {
        var bar = NavigationBar;
        bar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title);
        if (eventInfo is not null) bar.ShowCurrencies(eventInfo.Phase is EventPhase.NonEvent or EventPhase.Main ? Dungeon.DisplayCurrencyIds : []);
        if (string.IsNullOrEmpty(Dungeon.InfoSceneLocation))
        {
            if (_infoButton.IsAlive()) _infoButton.Object.Active = false;
            return;
        }
        if (!_infoButton.IsAlive())
        {
            _infoButton = bar.RightContainer.Make(InfoButtonTemplate).Need<DarkenButton>();
            _infoButton.Object.Add(new TemplateAssetSceneLocation { SceneLocation = Dungeon.InfoSceneLocation })
                .Setup(AssetLoader, _infoSection!.NeedBelow<DungeonQuestView>(inactiveToo: true), this);
        }
        _infoButton.Object.Active = true;
    }

    /// <summary>The next mission is the first one that isn't completed. Nothing happens before the first victory, and after the last.</summary>
    private void ScrollToNextMission()
    {
        var isOpen = new ActivityState(Dungeon.Gate2).Phase is EventPhase.NonEvent or EventPhase.Main;
        if (!isOpen || Dungeon.Availability != MissionAvailability.Sequential || !Model.AutoScrollToLastUnlock) return;
        Model.AutoScrollToLastUnlock = false;
        var completed = _missionIds.TakeWhile(static id => Data.Missions[id].PlayerClearedMission()).Count();
        if (completed == 0 || completed == _missionIds.Count) return;
        var next = new TableRect.IndexPath((int)Section.Mission, completed);
        if (TableRect.VisibleIndexPaths(includeOffscreen: false, fullyContained: true).Contains(next)) return;
        TableRect.VerticalNormalizedPosition = TableRect.GetVerticalNormalizedPositionToIndexPath(next, TableRect.TableRectScrollPosition.Middle);
        TableRect.ReloadUI(reloadEverything: false);
    }

    private static void OnMissionPressed(object? param)
    {
        var id = (string)param!;
        PlayerUtils.EnterMissionFlowIfAllowed(id, Scene.DungeonQuest, () => MissionFlow.Prepare(Data.Missions[id]));
    }
}
