using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists all leagues of guilds, and tells where the player's guild stands.</summary>
public sealed class GuildLeaderboardLeagueRewardsSceneController : RewardsSceneController<GuildLeaderboardLeagueRewardsSceneModel>
{
    private GuildRewardSections? _rewards;

    [Set] public required LeagueExplanation RewardExplanation { get; init; }

    public override SceneModel DebugSceneModel() => GuildLeaderboardLeagueRewardsSceneModel.Open(ConfigManager.Data.GuildLeaderboards.GetAt(0).Key)!;

    public override IEnumerator SetupAssetDependencies()
    {
        AssetLoader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets[Model.Leaderboard.LeagueTopRewardBannerAssetId!]);
        yield break;
    }

    protected override IEnumerable<ITableDataSourceSectionProvider> FindSections()
    {
        var leaderboard = Model.Leaderboard;
        _rewards = new(Cells, EmptyPanel);
        var info = GuildLeaderboardUtils.GetLeaderboardInfo(leaderboard.LeaderboardId, ProfileManager.Player, ConfigManager.Data);
        RewardExplanation.Show(leaderboard, info.ProfileLeaderboard is null ? null : info.League?.LeaderboardLeagueId, info.DivisionId);
        var headings = Banners.PoolForLeagues(leaderboard.LeagueTopRewardBannerAssetId!);
        return
        [
            new ObjectSection(EmptyPanel) { Header = RewardExplanation.Object, Spacing = 6 },
            .. leaderboard.GuildLeaderboardLeagueIds.Select(id => leaderboard.Leagues![id])
                .Select(league => _rewards.Find(league.TopRibbon, headings, heading => heading.Need<LeaderboardLeagueBanner>().Setup(league))),
        ];
    }

    protected override void OnDestroyed()
    {
        _rewards?.Destroy();
        base.OnDestroyed();
    }
}
