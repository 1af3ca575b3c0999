using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the friends and guild members whom the player can send on a mission. A tap leads to the preparation.</summary>
public sealed class AllyMissionAllySelectionController : AllySelectionController<AllyMissionAllySelectionModel>
{
    private const string HeaderMissionDetailsPrefab = "allies/errand";
    private const float SectionSpacing = 10, BannerSpacing = 6;

    private static Data Data => ConfigManager.Data;

    private AllyMission Mission => Model.AllyMission;

    public override SceneModel DebugSceneModel() => new AllyMissionAllySelectionModel(Data.AllyMissions.Keys.First());

    public override IEnumerator SetupAssetDependencies()
    {
        yield return base.SetupAssetDependencies();
        if (Mission.AssetId is not { Length: > 0 } banner) yield break;
        AssetLoader.AddSync<ObjectTemplate>(Data.Assets[banner]);
        TemplateUtilities.PrefetchAssets(AssetLoader, Mission.TemplatePrefetch);
    }

    /// <summary>The mission's own banner, if it has one, and its task.</summary>
    protected override IEnumerable<ITableDataSourceSectionProvider> Head()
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

    protected override void ShowHeading(NavigationBar bar) => MissionHeading.Show(bar, HelperSelectionModel.HELPER_SELECTION_SELECT_ALLY, Mission);

    protected override void Choose(SocialBasicInfo ally) => SceneManager.Instance.PushScene(new AllyMissionPrepModel(ally, Model.AllyMissionId));
}
