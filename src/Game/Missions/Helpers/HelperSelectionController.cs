using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Selects the ally for a mission among guild members, friends and adventurers. Mastered missions can be finished at once from here.</summary>
public sealed class HelperSelectionController : SceneController<HelperSelectionModel>
{
    private AllyLists? _allies;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of objects that are out of view.</summary>
    [Set] public required SceneObject PrefabContainer { get; init; }

    [Set] public required QuickLootBanner MissionBanner { get; init; }

    private Mission Mission => Model!.Mission;

    public override SceneModel DebugSceneModel() => new HelperSelectionModel(MissionFlow.First.MissionId);

    public override IEnumerator SetupAssetDependencies()
    {
        AllyLists.LoadAssets(AssetLoader);
        yield return Model!.Strangers;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _allies = new(TableRect, PrefabContainer, AssetLoader, Model!, Choose);
        _allies.Setup([.. Head()], Model!.Strangers.Payload?.Strangers ?? [], Model.HeroSortSpec);
        Model.HeroSortSpec = _allies.Spec;
        var bar = NavigationBar;
        bar.SetupNavigationItems(
            _ => BackButtonCallback(), "", sortFilterButtonAction: _ => _allies.OpenFilter(bar.UpdateSortIcon), isSortOn: _allies.Spec.HasSetFilters);
        MissionHeading.Show(bar, HelperSelectionModel.HELPER_SELECTION_SELECT_ALLY, Mission, AssetLoader);
        // Whoever loses the battle may continue it for a video.
        if (ConfigManager.Data.Settings.InvestedContinueVideoAdEnabled) AdManager.Instance.PreloadUnlessVip();
        StartRoutine(SetupTutorial());
        yield return _allies.Show(Model.VerticalNormalizedPosition);
    }

    public override IEnumerator SetupTutorial()
    {
        yield return base.SetupTutorial();
        UserPromptUtils.Instance.EndNotificationLesson();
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

    /// <summary>Only missions that the player has won can have the banner.</summary>
    private IEnumerable<ITableDataSourceSectionProvider> Head()
    {
        MissionBanner.Object.Active = Mission.RaidTicketEligible && Mission.PlayerClearedMission();
        if (!MissionBanner.Object.Active) yield break;
        MissionBanner.Setup(Mission, AssetLoader, () => PlayerUtils.EnterMissionLootFlowIfAllowed(Model!.MissionId, Scene.HelperSelection));
        yield return new ObjectSection(PrefabContainer) { Item = MissionBanner.Object };
    }

    private void Choose(SocialBasicInfo helper) => PlayerUtils.EnterMissionFlowIfAllowed(Model!.MissionId, Scene.HelperSelection,
        () => SceneManager.Instance.PushScene(new BattlePreparationSceneModel(Model.MissionId, helper)));
}
