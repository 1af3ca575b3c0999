using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed partial class RegionMapController
{
    private readonly Dictionary<LayoutRect, SceneObject> _nodes = [];
    private List<LayoutRect> _buttonAnchors = [];
    private SceneObject? _regionMapObject;

    /// <summary>The viewport of maps that have none of their own.</summary>
    private ScrollView? _usualScrollRect;
    private SceneObject? _overlay;

    /// <summary>Null until the first map is loaded.</summary>
    private RegionMap? Map => _regionMapObject.Live()?.Need<RegionMap>();

    private RegionMapAnimator? Animator => _regionMapObject.Live()?.Get<RegionMapAnimator>();

    /// <summary>Builds the new map out of sight, and replaces the current one when it is ready.</summary>
    public override IEnumerator RefreshLayout()
    {
        var region = Region;
        var (oldMap, oldOverlay) = (_regionMapObject, _overlay);
        var oldParts = Map.Live() is { } before ? PartsOf(before).ToList() : [];

        var map = RefreshAssetLoader.NeedAsset<ObjectTemplate>(region.MapAssetId).Make(HiddenRectRoot.Object);
        _regionMapObject = map;
        var settings = map.Need<RegionMap>();
        if (map.Get<TemplateRegionView>() is { } view) view.Setup(region, RefreshAssetLoader, region.MapTemplateIds ?? []);
        else map.Need<TemplateAssetView>().Setup(RefreshAssetLoader, region.MapTemplateIds ?? []);
        Model.DisableRegionAutoProgress = settings.DisableRegionAutoProgress;
        SwitchLayoutOf(settings, on: true);
        LoadWithRegion(settings);
        yield return null;

        if (_setupComplete) SavePositions();
        // The layout is complete, so the groups can be switched off.
        SwitchLayoutOf(settings, on: false);
        var lastIsBelow = map.Get<LayoutRectChildrenIndexing>() is { Ordering: LayoutRectChildrenIndexing.SiblingIndexOrdering.Descending };
        for (var i = 0; i < _buttonAnchors.Count; i++) _buttonAnchors[lastIsBelow ? _buttonAnchors.Count - 1 - i : i].Object.SiblingIndex = i;
        PutInWindow(map, settings.ButtonAnchorsRoot);
        foreach (var layer in map.GetAllBelow<ScrollRectParallax>(inactiveToo: true)) layer.ScrollRect = ScrollRect;
        (ScrollRect.VerticalNormalizedPosition, ScrollRect.HorizontalNormalizedPosition) =
            (Math.Clamp(Model.VerticalNormalizedPosition, 0, 1), Math.Clamp(Model.HorizontalNormalizedPosition, 0, 1));
        oldMap.Live()?.Destroy();
        oldOverlay.Live()?.Destroy();
        foreach (var part in oldParts) part.Live()?.Destroy();
        settings.MapOverlay.Live()?.SetParentAndFill(MapOverlayRoot.Object);
        settings.FadeScreenOverlay.Live()?.SetParentAndFill(MapOverlayRoot.Object);
        settings.MapHeader.Live()?.Object.SetParent(MapHeaderRoot.Object);
        settings.MapFooter.Live()?.Object.SetParent(MapFooterRoot.Object);
        SetupOverlay(region);
        if (Animator.Live() is { } animator)
        {
            animator.Setup(GetMissionIDs(), _buttonAnchors);
            animator.FocusMissionCallback = FocusMissionAnimator;
        }
        if (_lastPopoverMissionId != "") OpenPopoverForMission(_lastPopoverMissionId, animated: false);
    }

    /// <summary>In the order of their positions on the map.</summary>
    public List<string> GetMissionIDs() => CampaignProgress.MissionsOnMap(Model.RegionId);

    /// <summary>Returns null for missions that are not on the map.</summary>
    public LayoutRect? AnchorForMission(string missionId) =>
        GetMissionIDs().IndexOf(missionId) is >= 0 and var at && at < _buttonAnchors.Count ? _buttonAnchors[at] : null;

    /// <inheritdoc cref="AnchorForMission"/>
    public SceneObject? GetMissionNode(string missionId) => AnchorForMission(missionId)?.Object.GetBelow<MissionNodeView>(inactiveToo: true)?.Object;

    /// <summary>Returns the rectangle that must be visible to see a mission and its popover.</summary>
    public LayoutRect? GetMissionScrollTarget(string missionId) => AnchorForMission(missionId) is not { } anchor ? null
        : anchor.Object.GetBelow<MissionNodePopoverButton>(inactiveToo: true)?.ScrollTarget ?? anchor;

    private static IEnumerable<SceneObject> PartsOf(RegionMap map) =>
        new[] { map.MapOverlay, map.MapHeader, map.MapFooter, map.FadeScreenOverlay }.OfType<LayoutRect>().Select(static part => part.Object);

    /// <summary>Layout groups arrange the positions only once, so that elements can overlap afterwards.</summary>
    private static void SwitchLayoutOf(RegionMap map, bool on)
    {
        var root = map.ButtonAnchorsRoot.Object;
        if (root.Get<ContentFitter>() is { } fitter) fitter.Enabled = on;
        if (root.Get<LayoutGroup>() is { } group) group.Enabled = on;
    }

    private void PutInWindow(SceneObject map, LayoutRect size)
    {
        var mapView = map.GetBelow<ScrollView>(inactiveToo: true);
        _usualScrollRect = _usualScrollRect.Live() ?? ScrollRect;
        ScrollRect = mapView ?? _usualScrollRect;
        (_usualScrollRect.Object.Active, UnmanagedRectRoot.Object.Active) = (mapView is null, mapView is not null);
        var content = ScrollRect.Content;
        if (mapView is not null)
        {
            map.SetParent(UnmanagedRectRoot.Object);
            map.Rect.Fill();
            mapView.Rect.Fill();
        }
        else
        {
            map.SetParent(content.Object);
            map.SiblingIndex = 0;
            foreach (var (edge, length) in new[] { (Edge.Bottom, size.Height), (Edge.Left, size.Width) }) map.Rect.SetInset(edge, 0, length);
        }
        content.SetSize(Axis.Horizontal, size.Width);
        content.SetSize(Axis.Vertical, size.Height);
    }

    private void LoadWithRegion(RegionMap map)
    {
        _nodes.Clear();
        _buttonAnchors = [.. map.ButtonAnchorsRoot.Object.Children.Select(static anchor => anchor.Rect)];
        var missions = GetMissionIDs();
        for (var i = 0; i < _buttonAnchors.Count; i++)
        {
            if (i < missions.Count) _nodes[_buttonAnchors[i]] = MakeNode(Data.Missions[missions[i]], _buttonAnchors[i].Object, map.PopoverDirection);
            if (map.ReverseAnchors) _buttonAnchors[i].Object.SiblingIndex = 0;
        }
    }

    private SceneObject MakeNode(Mission mission, SceneObject anchor, PopoverDirection usual)
    {
        var node = RefreshAssetLoader.NeedAsset<ObjectTemplate>(mission.NodeAssetId!).Make(anchor);
        var direction = anchor.Get<PopoverAnchorGuide>()?.PopoverDirection ?? usual;
        foreach (var guide in node.GetAllBelow<IElementPopoverGuide>(inactiveToo: true)) guide.PopoverDirection = direction;
        if (node.Get<TemplateMissionView>() is { } view) view.Setup(mission, RefreshAssetLoader, mission.NodeTemplateIds ?? []);
        else node.Need<TemplateAssetView>().Setup(RefreshAssetLoader, mission.NodeTemplateIds ?? []);
        return node;
    }

    private void SetupOverlay(Region region)
    {
        _overlay = null;
        if (string.IsNullOrEmpty(region.OverlayAssetId)) return;
        _overlay = RefreshAssetLoader.NeedAsset<ObjectTemplate>(region.OverlayAssetId).Make(MapHeaderRoot.Object);
        _overlay.SiblingIndex = 0;
        _overlay.Need<TemplateAssetView>().Setup(RefreshAssetLoader, region.OverlayTemplateIds ?? []);
    }
}
