using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows one region of a world: a scrolling map with a node for each mission. After a victory it shows what that has
/// changed, and moves on to the next region when this one is finished.
/// </summary>
public sealed partial class RegionMapController : WorldMapController<RegionMapSceneModel>
{
    private Routine? _refreshing;
    private DarkenButton? _infoButton;
    private bool _setupComplete;

    /// <summary>The viewport of the map. Maps with their own viewport replace it.</summary>
    [Set] public required ScrollView ScrollRect { get; set; }

    /// <summary>The parent of maps with their own viewport.</summary>
    [Set] public required LayoutRect UnmanagedRectRoot { get; init; }

    /// <summary>The parent of a new map until its layout is complete.</summary>
    [Set] public required LayoutRect HiddenRectRoot { get; init; }

    [Set] public required LayoutRect MapOverlayRoot { get; init; }
    [Set] public required LayoutRect MapHeaderRoot { get; init; }
    [Set] public required LayoutRect MapFooterRoot { get; init; }

    /// <summary>The template of the button that shows information about the region.</summary>
    [Set] public required string InfoButtonTemplate { get; init; }

    /// <summary>Blocks taps while the map scrolls automatically.</summary>
    [Set] public required SceneObject TouchPrevention { get; init; }

    /// <summary>Maps scroll in both directions, and first to the current mission.</summary>
    protected override ScrollView? MainScrollView => null;

    protected override Region Region => Data.Regions[Model.RegionId];

    public override SceneModel DebugSceneModel() => RegionMapSceneModel.ModelByWorldId("");

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        ChooseOpeningAnimation();
        foreach (var id in Data.WorldRegionIdsLookup[Region.WorldId].RegionIds)
        {
            var region = Data.Regions[id];
            Load(region.OverlayAssetId, region.OverlayTemplatePrefetch);
            Load(region.MapAssetId, region.MapTemplatePrefetch);
            foreach (var mission in Data.RegionMissionIdsLookup[id].MissionIds.Select(static mission => Data.Missions[mission]))
            {
                Load(mission.NodeAssetId, mission.NodeTemplatePrefetch);
                Load(mission.PopoverAssetId, mission.PopoverTemplatePrefetch);
            }
        }
        yield break;

        void Load(string? asset, List<TemplatePrefetch>? prefetch)
        {
            if (string.IsNullOrEmpty(asset)) return;
            RefreshAssetLoader.AddSync<ObjectTemplate>(Data.Assets[asset]);
            TemplateUtilities.PrefetchAssets(RefreshAssetLoader, prefetch);
        }
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        if (!RefreshAssetLoader.Done) yield return RefreshAssetLoader.WaitForLoad();
        yield return RefreshLayout();
        StartRoutine(SetupTutorial());
        if (Animator.Live() is { } animator) StartRoutine(PlayEnterAnimation(animator));
        EventInfoRefresh();
        _setupComplete = true;
    }

    /// <param name="param">The pressed button of a mission or region. Any other value rebuilds the map.</param>
    public override void OnRefresh(object? param)
    {
        if (!_setupComplete) return;
        // The node opens its popover in any case.
        if (param is MissionNodePopoverButton node) ShowNode(node);
        else if (_refreshing is not { Ended: false }) _refreshing = StartRoutine(Refresh(param));
    }

    public override void ConfigChanged() => OnRefresh(null);

    public override IEnumerator ModalWillAppear(IModalController modal)
    {
        if (_setupComplete) SavePositions();
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        if (_setupComplete) SavePositions();
        yield break;
    }

    private IEnumerator Refresh(object? param)
    {
        if (param is RegionButton) yield return ShowCurrentMission();
        else
        {
            // The animation uses objects of the current map.
            while (Animator is { IsAnimating: true }) yield return null;
            // The old nodes can't open popovers any more: the assets have gone.
            TouchPrevention.Active = true;
            yield return RefreshAssetsAndLayout();
            TouchPrevention.Active = false;
        }
    }

    private void SavePositions()
    {
        var target = _scrollTarget.Live();
        Model.VerticalNormalizedPosition = target is null ? ScrollRect.VerticalNormalizedPosition : PositionFor(target, Axis.Vertical);
        Model.HorizontalNormalizedPosition = target is null ? ScrollRect.HorizontalNormalizedPosition : PositionFor(target, Axis.Horizontal);
        Model.LastPopoverMissionId = _lastPopoverMissionId;
        Model.UseNormalizedPositions = true;
    }

    // --- Region details

    protected override void FillNavigationBar(NavigationBar bar)
    {
        if (_infoButton.Live() is { } old) old.Object.Destroy();
        _infoButton = null;
        if (InfoLocation == "") return;
        _infoButton = bar.RightContainer.Make(InfoButtonTemplate).Need<DarkenButton>();
        _infoButton.Setup(OnInfoButtonPressed);
    }

    private string InfoLocation => Region.InfoSceneLocation is { Length: > 0 } own ? own : Region.World!.InfoSceneLocation ?? "";

    private void OnInfoButtonPressed(object? param)
    {
        if (NavigationUtil.ModelForSceneLocation(InfoLocation, Model.Scene, Model.RegionId) is { } model) NavigationUtil.Open(model);
    }
}
