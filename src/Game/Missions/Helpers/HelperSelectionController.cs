using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Selects the ally for a mission among guild members, friends and adventurers. Mastered missions can be finished at once from here.</summary>
public sealed class HelperSelectionController : AllySelectionController<HelperSelectionModel>
{
    [Set] public required QuickLootBanner MissionBanner { get; init; }

    protected override IReadOnlyCollection<SocialBasicInfo> Strangers => Model.Strangers.Payload?.Strangers ?? [];

    private Mission Mission => Model.Mission;

    public override SceneModel DebugSceneModel() => new HelperSelectionModel(MissionFlow.First.MissionId);

    public override IEnumerator SetupAssetDependencies()
    {
        yield return base.SetupAssetDependencies();
        yield return Model.Strangers;
    }

    public override IEnumerator SetupLayout()
    {
        // Whoever loses the battle may continue it for a video.
        if (ConfigManager.Data.Settings.InvestedContinueVideoAdEnabled) AdManager.Instance.PreloadUnlessVip();
        return base.SetupLayout();
    }

    public override IEnumerator SetupTutorial()
    {
        yield return base.SetupTutorial();
        UserPromptUtils.Instance.EndNotificationLesson();
    }

    /// <summary>Only missions that the player has won can have the banner.</summary>
    protected override IEnumerable<ITableDataSourceSectionProvider> Head()
    {
        MissionBanner.Object.Active = Mission.RaidTicketEligible && Mission.PlayerClearedMission();
        if (!MissionBanner.Object.Active) yield break;
        MissionBanner.Setup(Mission, () => PlayerUtils.EnterMissionLootFlowIfAllowed(Model.MissionId, Scene.HelperSelection));
        yield return new ObjectSection(PrefabContainer) { Item = MissionBanner.Object };
    }

    protected override void ShowHeading(NavigationBar bar) => MissionHeading.Show(bar, HelperSelectionModel.HELPER_SELECTION_SELECT_ALLY, Mission);

    protected override void Choose(SocialBasicInfo ally) => PlayerUtils.EnterMissionFlowIfAllowed(Model.MissionId, Scene.HelperSelection,
        () => SceneManager.Instance.PushScene(new BattlePreparationSceneModel(Model.MissionId, ally)));
}
