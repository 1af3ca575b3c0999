using QV.Config;

namespace QV;

public sealed class GuildLeaderboardRewardsSceneController : LeagueRewardsSceneController<GuildLeaderboardRewardsSceneModel>
{
    private GuildRewardSections? _sections;

    public override SceneModel DebugSceneModel() => GuildLeaderboardRewardsSceneModel.Open(ConfigManager.Data.GuildLeaderboards.GetAt(0).Key)!;

    protected override IEnumerable<ITableDataSourceSectionProvider> SectionsOf(ILeaderboardRibbon ribbon) =>
        [(_sections ??= new(Cells, EmptyPanel)).Find((GuildLeaderboardRibbon)ribbon, Banners.PoolFor(ribbon), heading => SetupBanner(heading, ribbon))];

    protected override void OnDestroyed()
    {
        _sections?.Destroy();
        base.OnDestroyed();
    }
}
