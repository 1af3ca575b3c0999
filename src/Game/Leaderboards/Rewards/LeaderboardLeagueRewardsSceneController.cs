using QV.Config;

namespace QV;

public sealed class LeaderboardLeagueRewardsSceneController : LeagueRewardsSceneController<LeaderboardLeagueRewardsSceneModel>
{
    public override SceneModel DebugSceneModel() => LeaderboardLeagueRewardsSceneModel.Open(ConfigManager.Data.Leaderboards.GetAt(0).Key)!;

    protected override IEnumerable<ITableDataSourceSectionProvider> SectionsOf(ILeaderboardRibbon ribbon) =>
        [new RewardSection(((LeaderboardRibbon)ribbon).Rewards, Cells, Banners.PoolFor(ribbon), heading => SetupBanner(heading, ribbon))];
}
