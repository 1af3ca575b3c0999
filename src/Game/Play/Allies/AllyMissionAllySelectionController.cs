using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the friends and guild members whom the player can send on a mission. A tap leads to the preparation.</summary>
public sealed class AllyMissionAllySelectionController : SceneController<AllyMissionAllySelectionModel>
{
    private const string HeaderMissionDetailsPrefab = "allies/errand";
    private const float SectionSpacing = 10, BannerSpacing = 6;

    private AllyLists? _allies;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of objects that are out of view.</summary>
    [Set] public required SceneObject PrefabContainer { get; init; }

    private static Data Data => ConfigManager.Data;

    private AllyMission Mission => Model!.AllyMission;

    public override SceneModel DebugSceneModel() => new AllyMissionAllySelectionModel(Data.AllyMissions.Keys.First());

    public override IEnumerator SetupAssetDependencies()
    {
        AllyLists.LoadAssets(AssetLoader);
        if (Mission.AssetId is not { Length: > 0 } banner) yield break;
        AssetLoader.AddSync<ObjectTemplate>(Data.Assets[banner]);
        TemplateUtilities.PrefetchAssets(AssetLoader, Mission.TemplatePrefetch);
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _allies = new(TableRect, PrefabContainer, AssetLoader, Model!,
            ally => SceneManager.Instance.PushScene(new AllyMissionPrepModel(ally, Model!.AllyMissionId)));
        _allies.Setup([.. Head()], strangers: null, Model!.HeroSortSpec);
        Model.HeroSortSpec = _allies.Spec;
        var bar = NavigationBar;
        bar.SetupNavigationItems(
            _ => BackButtonCallback(), "", sortFilterButtonAction: _ => _allies.OpenFilter(bar.UpdateSortIcon), isSortOn: _allies.Spec.HasSetFilters);
        MissionHeading.Show(bar, HelperSelectionModel.HELPER_SELECTION_SELECT_ALLY, Mission, AssetLoader);
        StartRoutine(SetupTutorial());
        yield return _allies.Show(Model.VerticalNormalizedPosition);
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        if (_allies is not null) Model!.VerticalNormalizedPosition = _allies.Position;
        yield break;
    }

    protected override void OnDestroyed()
    {
        _allies?.Destroy();
        base.OnDestroyed();
    }

    /// <summary>The mission's own banner, if it has one, and its task.</summary>
    private IEnumerable<ITableDataSourceSectionProvider> Head()
    {
        if (Mission.AssetId is { Length: > 0 } asset)
        {
            var banner = AssetLoader.NeedAsset<ObjectTemplate>(asset).Make(PrefabContainer);
            banner.Need<TemplateAssetView>().Setup(AssetLoader, Mission.TemplateIds ?? []);
            yield return new ObjectSection(PrefabContainer) { Item = banner, Spacing = BannerSpacing };
        }
        var details = PrefabContainer.Make(HeaderMissionDetailsPrefab);
        details.Need<AllyMissionAllySelectionHeader>().Setup(Mission);
        yield return new ObjectSection(PrefabContainer) { Header = details, Spacing = SectionSpacing };
    }
}
