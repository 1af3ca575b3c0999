using System.Collections;
using QV.Config;
using Vantorial.Engine;
using World = QV.Config.World;

namespace QV;

/// <summary>The map of all activities: the campaign, and those that are available during their events.</summary>
public sealed partial class ActivityMapController : SceneController<ActivityMapModel>, IStaticLocalizer
{
    private const double CheckSeconds = 5;

    private readonly Dictionary<string, SceneObject> _backgroundObjects = [];
    private List<ActivityMapBackground> _mapBackgrounds = [];
    private List<TotemInfo> _totems = [];
    private TotemInfo? _totemToRefresh;
    private Routine? _refreshRoutine;
    private bool _setupDone, _highlightsCampaign;

    [Set] public required ScrollView ScrollRect { get; init; }

    /// <summary>The template of the first activity, which is larger than the others.</summary>
    [Set] public required SceneObject CampaignRoot { get; init; }

    [Set] public required SceneObject PlacesRoot { get; init; }

    /// <summary>The template of the tutorial's overlay on the campaign.</summary>
    [Set] public required string TotemHighlightTemplate { get; init; }

    /// <summary>Shows the player's place in the league.</summary>
    [Set] public required TemplateAssetView LeaderboardButton { get; init; }

    protected override bool ForgetsPositionIfResized => true;

    private static Data Data => ConfigManager.Data;

    /// <summary>How much of the map is out of view.</summary>
    private float HiddenHeight => ScrollRect.Content.Height - ScrollRect.Rect.Height;

    private ParallaxRoot Parallax => ScrollRect.Object.Need<ParallaxRoot>();

    public override void BackButtonCallback() => StartupManager.AskToQuit();

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        _mapBackgrounds = [.. Data.ActivityMapBackgrounds.Values.Where(static background => background.DisplayOrder >= 0)
            .OrderBy(static background => background.DisplayOrder)];
        foreach (var background in _mapBackgrounds) Load(background.AssetId, background.TemplatePrefetch);
        _totems = [.. CollectTotems().OrderBy(static totem => totem.DisplayOrder).ThenBy(static totem => totem.ActivityType)
            .ThenBy(static totem => totem.ActivityId, StringComparer.Ordinal)];
        foreach (var totem in _totems) Load(totem.TotemAsset.AssetId, totem.TotemTemplatePrefetch);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        if (!RefreshAssetLoader.Done) yield return RefreshAssetLoader.WaitForLoad();
        LeaderboardButton.Setup(AssetLoader, []);
        yield return RefreshLayout();
        StartRoutine(SetupTutorial());
        yield return null;
        _setupDone = true;
        StartRoutine(WaitForActivities());
    }

    public override IEnumerator RefreshLayout()
    {
        Parallax.StopParallax();
        // The background layers are laid out for the upper end of the map.
        ScrollRect.VerticalNormalizedPosition = 1;
        foreach (var old in CampaignRoot.Children.Concat(PlacesRoot.Children).Concat(_backgroundObjects.Values).ToList()) old.Destroy();
        _backgroundObjects.Clear();
        foreach (var totem in _totems)
        {
            totem.Totem = RefreshAssetLoader.NeedAsset<ObjectTemplate>(totem.TotemAsset.AssetId).Make(totem == _totems[0] ? CampaignRoot : PlacesRoot);
            SetupTotem(totem);
        }
        foreach (var background in _mapBackgrounds)
        {
            var layer = RefreshAssetLoader.NeedAsset<ObjectTemplate>(background.AssetId).Make(ScrollRect.Object);
            layer.SiblingIndex = _backgroundObjects.Count;
            _backgroundObjects[background.ActivityMapBackgroundId] = layer;
        }
        ScrollRect.Content.Object.SiblingIndex = _backgroundObjects.Count;
        // A frame of waiting would show the upper end of the map.
        World.Layout.Rebuild(ScrollRect.Content);
        UpdateLayers();
        Parallax.StartParallax();
        yield break;
    }

    public override void OnRefresh(object? param)
    {
        if (_setupDone && _refreshRoutine is not { Ended: false }) _refreshRoutine = StartRoutine(RefreshMap());
    }

    public override void ConfigChanged() => OnRefresh(null);

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        if (!_setupDone) yield break;
        Parallax.StopParallax();
    }

    /// <summary>Refreshes the map, since a claimed mission starts its cooldown, and a subscription opens activities.</summary>
    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (!_setupDone) yield break;
        // Until then, new activities have no object.
        if (_refreshRoutine is { Ended: false } refresh) yield return refresh.Outcome;
        foreach (var totem in _totems)
            if (totem == _totemToRefresh || totem.IsVipExclusive) SetupTotem(totem);
        _totemToRefresh = null;
        UpdateLayers();
    }

    public override IEnumerator SetupTutorial()
    {
        while (!SceneManager.Instance.InteractionEnabled) yield return null;
        _highlightsCampaign = !ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials()
            && TutorialManager.Instance.IsTutorialState("main_2_battle2", "main_3_battle3");
        HighlightCampaign();
        yield return base.SetupTutorial();
    }

    private IEnumerator RefreshMap()
    {
        // The same part of the map stays in view, also if it becomes longer.
        var above = (1 - ScrollRect.VerticalNormalizedPosition) * HiddenHeight;
        yield return RefreshAssetsAndLayout();
        HighlightCampaign();
        ScrollRect.VerticalNormalizedPosition = HiddenHeight > 0 ? Math.Clamp(1 - above / HiddenHeight, 0, 1) : 1;
    }

    private void HighlightCampaign()
    {
        if (_highlightsCampaign)
            _totems.Find(static totem =>
                totem.ActivityType == ActivityType.World && totem.ActivityId == Data.Settings.CampaignWorldId)?.Totem.Live()?.Make(TotemHighlightTemplate);
    }

    /// <summary>Adds activities to the map when their event begins. Those that end are hidden by their own view.</summary>
    private IEnumerator WaitForActivities()
    {
        while (true)
        {
            yield return Wait.Seconds(CheckSeconds);
            if (CollectTotems().Any(activity => !_totems.Exists(totem => totem.IsSameActivity(activity)))) OnRefresh(null);
        }
    }

    private IEnumerable<TotemInfo> CollectTotems()
    {
        foreach (var world in Data.Worlds.Values)
            if (Shows(world.DisplayOrder, world.Gate2))
                yield return Totem<World, WorldView>(world, ActivityType.World, world.WorldId, world.Display, world.DisplayOrder, world.TotemAssetId,
                    world.TotemTemplateIds, world.TotemTemplatePrefetch, world.Gate2);
        foreach (var dungeon in Data.DungeonQuests.Values)
            if (Shows(dungeon.DisplayOrder, dungeon.Gate2))
                yield return Totem<DungeonQuest, DungeonQuestView>(dungeon, ActivityType.DungeonQuest, dungeon.DungeonQuestId, dungeon.Display,
                    dungeon.DisplayOrder, dungeon.TotemAssetId, dungeon.TotemTemplateIds, dungeon.TotemTemplatePrefetch, dungeon.Gate2);
        foreach (var mission in Data.AllyMissions.Values)
            if (AllyMissionManager.Instance.IsAllyMissionVisible(mission.AllyMissionId))
                yield return Totem<AllyMission, AllyMissionView>(mission, ActivityType.AllyMission, mission.AllyMissionId, mission.Display,
                    mission.DisplayOrder, mission.TotemAssetId, mission.TotemTemplateIds, mission.TotemTemplatePrefetch, mission.Gate2);
        foreach (var raid in Data.RaidBossActivities.Values)
            if (Shows(raid.DisplayOrder, raid.Gate2))
                yield return Totem<RaidBossActivity, RaidBossActivityView>(raid, ActivityType.RaidBoss, raid.RaidBossActivityId, raid.Display,
                    raid.DisplayOrder, raid.TotemAssetId, raid.TotemTemplateIds, raid.TotemTemplatePrefetch, raid.Gate2);
        foreach (var war in Data.GuildWarActivities.Values)
            if (GuildWarActivityView.GateFor(war) is var gate && Shows(war.DisplayOrder, gate) && GuildWarUtils.IsVisible(war))
                yield return Totem<GuildWarActivity, GuildWarActivityView>(war, ActivityType.GuildWar, war.GuildWarActivityId, war.Display, war.DisplayOrder,
                    war.TotemAssetId, war.TotemTemplateIds, war.TotemTemplatePrefetch, gate);
    }

    private static bool Shows(int displayOrder, Gate2? gate) => displayOrder >= 0 && Gate2Helpers.ShouldShow(gate);

    private TotemInfo Totem<TRecord, TView>(TRecord record, ActivityType type, string id, LocalizedString display, int order, string asset,
        List<string> templates, List<TemplatePrefetch>? prefetch, Gate2? gate) where TRecord : class where TView : ActivityView<TRecord> =>
        new(type, id, display, order, Data.Assets[asset], prefetch, gate ?? new() { NoOp = new() },
            totem => totem.Need<TView>().Setup(record, RefreshAssetLoader, templates));

    private void Load(string asset, List<TemplatePrefetch>? prefetch)
    {
        RefreshAssetLoader.AddSync<ObjectTemplate>(Data.Assets[asset]);
        TemplateUtilities.PrefetchAssets(RefreshAssetLoader, prefetch);
    }

    private void SetupTotem(TotemInfo info)
    {
        info.Setup();
        foreach (var button in info.Totem!.GetAllBelow<ActivityMapTotemButton>(inactiveToo: true))
            button.Setup(OnTotemPressed, info, $"{info.ActivityType}_{info.ActivityId}");
    }

    /// <summary>The layers are as long as the map.</summary>
    private void UpdateLayers()
    {
        var height = Math.Max(ScrollRect.Rect.Height, ScrollRect.Content.Height);
        foreach (var background in _mapBackgrounds)
        {
            var layer = _backgroundObjects[background.ActivityMapBackgroundId];
            layer.Rect.SetSize(Axis.Vertical, height);
            layer.Active = UnlockUtils.HandleGate(background.Gate2, forUnlock: false);
            if (layer.Active) layer.Need<TemplateAssetView>().Setup(RefreshAssetLoader, background.TemplateIds);
        }
    }
}
