using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the regions of a world one at a time. The next region is available when the previous one is finished.</summary>
public sealed partial class CampaignMapController : WorldMapController<CampaignMapSceneModel>, IStaticLocalizer
{
    private const float UnlockAnimationDelay = 0.625f, FadeSeconds = 0.1f, RoomBelowMission = 30;

    private static readonly LocalizedString CAMPAIGN_MAP_ADVENTURE_FORMAT = LocalizedString.Create("CAMPAIGN_MAP_ADVENTURE_FORMAT", "Adventure {0} OF {1}");

    /// <summary>The pools of buttons and dots, by template.</summary>
    private readonly Dictionary<string, ObjectPool> _dotPools = [];

    private AssetRequest<ObjectTemplate>? _questAssetRequest;
    private QuestMap? _map;
    private SceneObject? _playerMarkerAnchor, _overlay;
    private bool _restoreMarker;
    private TemplateMissionView? _popover;

    /// <summary>The mission whose details were opened last.</summary>
    private string _popoverMissionId = "";

    [Set] public required ScrollView ScrollRect { get; init; }

    /// <summary>The template of the marker over the next mission.</summary>
    [Set] public required string PlayerMarkerAnchorTemplate { get; init; }

    [Set] public required LayoutRect OverlayRoot { get; init; }

    /// <summary>Covers the map while the details of a mission are shown.</summary>
    [Set] public required SceneObject PopoverLayer { get; init; }

    /// <summary>Clouds above the map. They are hidden while the details of a mission are shown.</summary>
    [Set] public required SceneObject Mist { get; init; }

    /// <summary>Moves to the mission whose details are shown.</summary>
    [Set] public required LayoutRect PopoverAnchor { get; init; }

    /// <summary>Covers the map while the region changes.</summary>
    [Set] public required Image FadeScrim { get; init; }

    /// <summary>The number of the region.</summary>
    [Set] public required Label QuestNameRoot { get; init; }

    [Set] public required Label QuestName { get; init; }
    [Set] public required DarkenButton PreviousQuestButton { get; init; }
    [Set] public required DarkenButton NextQuestButton { get; init; }
    [Set] public required Label StarCountText { get; init; }
    [Set] public required HudBar StarCountSlider { get; init; }
    [Set] public required Image CompletionRewardImage { get; init; }

    /// <summary>Blocks all touches until the map is ready.</summary>
    [Set] public required SceneObject TouchPrevention { get; init; }

    protected override Region Region => Data.Regions[Model.RegionId];

    public override SceneModel DebugSceneModel() =>
        CampaignMapSceneModel.ModelByWorldId(Data.Worlds.Values.First(CampaignMapSceneModel.IsCampaignMapWorld).WorldId);

    public override IEnumerator SetupAssetDependencies()
    {
        NoticeProgress(Model);
        AssetLoader.AddSync<ObjectTemplate>(Data.Assets[Region.MapAssetId]);
        foreach (var region in Data.WorldRegionIdsLookup[Region.WorldId].RegionIds.Select(static id => Data.Regions[id]))
        {
            if (string.IsNullOrEmpty(region.OverlayAssetId)) continue;
            AssetLoader.AddSync<ObjectTemplate>(Data.Assets[region.OverlayAssetId]);
            TemplateUtilities.PrefetchAssets(AssetLoader, region.OverlayTemplatePrefetch);
        }
        var missions = Data.WorldRegionIdsLookup[Region.WorldId].RegionIds.SelectMany(static id => Data.RegionMissionIdsLookup[id].MissionIds);
        foreach (var mission in missions.Select(static id => Data.Missions[id]))
        {
            if (string.IsNullOrEmpty(mission.PopoverAssetId)) continue;
            AssetLoader.AddSync<ObjectTemplate>(Data.Assets[mission.PopoverAssetId]);
            TemplateUtilities.PrefetchAssets(AssetLoader, mission.PopoverTemplatePrefetch);
        }
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        HideName();
        PreviousQuestButton.Setup(_ => Turn(-1));
        NextQuestButton.Setup(_ => Turn(1));
        SetupHeaderWithRegion();
        PutMap(AssetLoader.NeedAsset<ObjectTemplate>(Region.MapAssetId));
        var position = Model.VerticalNormalizedPosition;
        ScrollRect.VerticalNormalizedPosition = Math.Clamp(position, 0, 1);
        yield return null;
        LoadQuest();
        yield return null;
        FocusOnMission(Model.MissionId, autoFocusScrollRect: position < 0);
        StartRoutine(SetupTutorial());
        Model.VerticalNormalizedPosition = ScrollRect.VerticalNormalizedPosition;
        EventInfoRefresh();
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        yield return Wait.Seconds(0.1);
        foreach (var mist in Object.GetAllBelow<MistStepper>()) mist.StartMistStepper();
        if (CampaignProgress.MissedStory(Region.WorldId) is { } story) StartRoutine(BeginAfter(story));
        else Begin();
    }

    /// <summary>A new release may lack the mission whose details are open, or the next region.</summary>
    public override void ConfigChanged()
    {
        if (!_map.IsAlive()) return;
        if (_popover.IsAlive() && _map.AnchorForMission(_popoverMissionId) is null) ClosePopover();
        SetupHeaderWithRegion();
    }

    protected override void OnDestroyed()
    {
        foreach (var pool in _dotPools.Values) pool.Destroy();
        _questAssetRequest?.Release(cachePromote: true);
        base.OnDestroyed();
    }

    /// <summary>After a victory, selects the newly opened region and mission.</summary>
    private void NoticeProgress(CampaignMapSceneModel model)
    {
        if (CampaignProgress.FurthestIn(Data.Regions[model.RegionId].WorldId) is not { } furthest || furthest.MissionId == model.HighestCompletedMissionId)
            return;
        model.HighestCompletedMissionId = furthest.MissionId;
        if (furthest.NextMission is not { } next) return;
        (model.ShowQuestRevealAnimation, model.ShowMissionRevealAnimation) = (next.ParentId != model.RegionId, true);
        (model.RegionId, model.MissionId, model.VerticalNormalizedPosition) = (next.ParentId, next.MissionId, -1);
    }

    private IEnumerator BeginAfter(string story)
    {
        yield return CampaignProgress.ShowStory(story);
        Begin();
    }

    private void Begin()
    {
        ShowName();
        if (Model.ShowMissionRevealAnimation)
        {
            Model.ShowMissionRevealAnimation = false;
            StartRoutine(AnimateMissionUnlock());
        }
        else TouchPrevention.Active = false;
    }

    // --- The map

    private void PutMap(ObjectTemplate template)
    {
        _map = template.Make(ScrollRect.Content.Object).Need<QuestMap>();
        _map.Object.SiblingIndex = 0;
        var height = _map.Rect.Height;
        _map.Rect.SetInset(Edge.Bottom, 0, height);
        ScrollRect.Content.SetSize(Axis.Vertical, Math.Max(height, ScrollRect.Rect.Height));
        SetupOverlay();
    }

    private void SetupOverlay()
    {
        _overlay.Live()?.Destroy();
        _overlay = null;
        if (string.IsNullOrEmpty(Region.OverlayAssetId)) return;
        _overlay = AssetLoader.NeedAsset<ObjectTemplate>(Region.OverlayAssetId).Make(OverlayRoot.Object);
        _overlay.SiblingIndex = 0;
        _overlay.Need<TemplateAssetView>().Setup(AssetLoader, Region.OverlayTemplateIds ?? []);
    }

    private void LoadQuest()
    {
        _map!.LoadWithQuest(Model.RegionId, SpawnDot);
        _map.MissionPressed += OnMissionPressed;
    }

    private SceneObject SpawnDot(string template)
    {
        const int Usual = 15;
        if (!_dotPools.TryGetValue(template, out var pool)) _dotPools[template] = pool = ObjectPool.Of(template, ScrollRect.Content.Object, Usual);
        return pool.SpawnObject();
    }

    /// <summary>Shows the mission's details, from which it is started. Missions without details start at once.</summary>
    private void OnMissionPressed(string missionId)
    {
        // A new release may lack it, or show it on another map.
        if (!Data.Missions.TryGetValue(missionId, out var mission) || _map!.AnchorForMission(missionId) is not { } anchor) return;
        if (string.IsNullOrEmpty(mission.PopoverAssetId))
        {
            PlayerUtils.EnterMissionFlowIfAllowed(missionId, Scene.CampaignMap, () => MissionFlow.Prepare(mission));
            return;
        }
        ClosePopover();
        _popoverMissionId = missionId;
        PopoverLayer.SiblingIndex = ScrollRect.Content.Object.Children.Count - 1;
        (PopoverLayer.Active, Mist.Active) = (true, false);
        PopoverAnchor.Transform.Position = anchor.GetCenterWorldPosition();
        var isInUpperHalf = PopoverAnchor.Transform.Position.Y > ScrollRect.Rect.GetCenterWorldPosition().Y;
        _popover = PopoverUtil.CreateMissionPopover(mission, PopoverAnchor.Object, isInUpperHalf ? PopoverDirection.Bottom : PopoverDirection.Top, AssetLoader);
        if (_popover.Object.GetBelow<PopoverAnimator>(inactiveToo: true) is { } animator) StartRoutine(animator.AnimateIn());
    }

    /// <summary>Called by the layer when the player taps beside the popover.</summary>
    public void ClosePopover()
    {
        if (_popover.Live() is { } popover) StartRoutine(ClosePopover(popover));
        _popover = null;
    }

    private IEnumerator ClosePopover(TemplateMissionView popover)
    {
        if (popover.Object.GetBelow<PopoverAnimator>(inactiveToo: true) is { } animator) yield return animator.AnimateOut();
        popover.Destroy();
        if (!_popover.IsAlive()) (PopoverLayer.Active, Mist.Active) = (false, true);
    }

    private void FocusOnMission(string missionId, bool autoFocusScrollRect)
    {
        if (_map!.ButtonForMission(missionId) is not { } button || _map.AnchorForMission(missionId) is not { } anchor) return;
        if (Data.Missions[missionId].StarCount(ProfileManager.Player) == 0) SetupPlayerMarker(button);
        var rest = ScrollRect.Content.Height - ScrollRect.Rect.Height;
        if (!autoFocusScrollRect || rest <= 0) return;
        // Keep the lower edge of the map visible with the first missions.
        var inset = anchor.GetInsetFromParentEdge(Edge.Bottom);
        var position = Math.Min((inset + anchor.Height * anchor.Pivot.Y) / ScrollRect.Content.Height, (inset - RoomBelowMission) / rest);
        ScrollRect.VerticalNormalizedPosition = Math.Clamp(position, 0, 1);
    }

    private void SetupPlayerMarker(QuestMapMissionButton button)
    {
        if (!_playerMarkerAnchor.IsAlive())
        {
            _playerMarkerAnchor = ScrollRect.Content.Object.Make(PlayerMarkerAnchorTemplate);
            _playerMarkerAnchor.Name = "PlayerMarkerAnchor";
        }
        _playerMarkerAnchor.SiblingIndex = ScrollRect.Content.Object.Children.Count - 1;
        _playerMarkerAnchor.Active = true;
        _playerMarkerAnchor.Transform.Position = button.Rect.GetCenterWorldPosition();
        _playerMarkerAnchor.Rect.AnchoredPosition += new Vector2(0, button.Rect.Height * 0.5f + _playerMarkerAnchor.Rect.Height * 0.2f);
        if (!Model.ShowMissionRevealAnimation) return;
        _map!.PrepareAnimateUnlockMissionId(Model.MissionId);
        _playerMarkerAnchor.Active = false;
        _restoreMarker = true;
    }

    private IEnumerator AnimateMissionUnlock()
    {
        yield return Wait.Seconds(UnlockAnimationDelay);
        yield return _map!.AnimateUnlockMissionId(Model.MissionId);
        TouchPrevention.Active = false;
        if (_restoreMarker && _playerMarkerAnchor.IsAlive()) _playerMarkerAnchor.Active = true;
        _restoreMarker = false;
    }

    // --- Turning to another region

    private void SetupHeaderWithRegion()
    {
        var (region, player, regions) = (Region, ProfileManager.Player, Data.WorldRegionIdsLookup[Region.WorldId].RegionIds);
        var at = regions.IndexOf(region.RegionId);
        PreviousQuestButton.Object.Active = at > 0;
        NextQuestButton.Object.Active = at >= 0 && at + 1 < regions.Count && region.LastMission?.IsClearedBy(player) == true
            && Data.RegionMissionIdsLookup[regions[at + 1]].MissionIds.Count > 0;
        QuestNameRoot.Text = CAMPAIGN_MAP_ADVENTURE_FORMAT.Format(at + 1, regions.Count);
        QuestName.Text = AnimatedQuestName.Text = region.Display.ToString();
        var (stars, most) = (region.StarCount(player), region.MaxStars);
        StarCountSlider.Show((float)stars / Math.Max(1, most));
        StarCountText.Text = Util.Format("{0:N0}/{1:N0}", stars, most);
        var reward = Data.Currencies.GetValueOrDefault(region.RewardCurrencyId);
        CompletionRewardImage.Object.GetOrAdd<AsyncImage>().Setup(reward is null ? null : Data.Assets[reward.SmallAssetId]);
    }

    private void Turn(int by)
    {
        var regions = Data.WorldRegionIdsLookup[Region.WorldId].RegionIds;
        var region = regions[regions.IndexOf(Model.RegionId) + by];
        var missions = Data.RegionMissionIdsLookup[region].MissionIds;
        Model.RegionId = region;
        Model.MissionId = by < 0 ? missions[^1]
            : missions.Contains(Model.HighestCompletedMissionId) ? Model.HighestCompletedMissionId
            : missions.FindLast(static id => Data.Missions[id].IsUnlocked()) ?? missions[0];
        Model.VerticalNormalizedPosition = -1;
        Model.ShowQuestRevealAnimation = Model.ShowMissionRevealAnimation = false;
        ClosePopover();
        TouchPrevention.Active = true;
        StartRoutine(LoadQuestAsset());
    }

    private IEnumerator LoadQuestAsset()
    {
        if (_playerMarkerAnchor.IsAlive()) _playerMarkerAnchor.Active = false;
        var (previousRequest, asset) = (_questAssetRequest, Data.Assets[Region.MapAssetId]);
        _questAssetRequest = BundleManager.Instance.GetAsset<ObjectTemplate>(asset.BundleId, asset.GetAssetPath(), AssetType.Region);
        HideName();
        FadeScrim.Color = Color.Black.WithAlpha(0);
        FadeScrim.Object.Active = true;
        try
        {
            yield return FadeScrim.FadeTo(1, FadeSeconds);
            while (!_questAssetRequest.Done) yield return null;
            _map!.Destroy();
        }
        finally { previousRequest?.Release(cachePromote: true); }
        PutMap(_questAssetRequest.Asset!);
        yield return null;
        LoadQuest();
        yield return null;
        FocusOnMission(Model.MissionId, autoFocusScrollRect: true);
        SetupHeaderWithRegion();
        ShowName();
        yield return FadeScrim.FadeTo(0, FadeSeconds);
        TouchPrevention.Active = FadeScrim.Object.Active = false;
    }
}
