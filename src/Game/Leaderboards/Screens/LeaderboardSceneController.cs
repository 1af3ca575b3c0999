using QV.Profile;
using QV.Protocol.Leaderboard;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the player's division, the top league, and what the leagues offer.</summary>
public sealed class LeaderboardSceneController : StandingsSceneController<LeaderboardSceneModel, LeaderboardFetchResponse, LeaderboardPositionInfo>
{
    private ObjectPool? _cells;

    /// <summary>Explains above the leagues how to rise.</summary>
    [Set] public required LeagueExplanation RewardExplanation { get; init; }

    protected override StandingsSource<LeaderboardFetchResponse, LeaderboardPositionInfo>? OwnSource => Model.PlayerLeagueDataSource;
    protected override StandingsSource<LeaderboardFetchResponse, LeaderboardPositionInfo>? TopSource => Model.TopLeagueDataSource;
    protected override string RowTemplate => "leaderboards/player";

    public override SceneModel DebugSceneModel() => LeaderboardSceneModel.Open(ConfigManager.Data.Leaderboards.GetAt(0).Key)!;

    protected override void OnDestroyed()
    {
        _cells?.Destroy();
        base.OnDestroyed();
    }

    protected override IEnumerable<ITableDataSourceSectionProvider> FindOtherSections(LeaderboardTab tab)
    {
        if (tab != LeaderboardTab.LeagueRewards) return [];
        var leaderboard = (Config.Leaderboard)Model.Leaderboard;
        _cells ??= ObjectPool.Of("leaderboards/reward", EmptyPanel);
        var place = ProfileManager.Player.Leaderboards?.GetValueOrDefault(leaderboard.LeaderboardId);
        RewardExplanation.Show(leaderboard, place?.LeaderboardLeagueId, place?.DivisionId ?? 0);
        var headings = Banners.PoolForLeagues(leaderboard.LeagueTopRewardBannerAssetId);
        return
        [
            new ObjectSection(EmptyPanel) { Header = RewardExplanation.Object, Spacing = 10 },
            .. leaderboard.LeaderboardLeagueIds.Select(id => leaderboard.Leagues![id])
                .Select(league => new RewardSection(league.TopRibbon?.Rewards, _cells, headings, heading =>
                    heading.Need<LeaderboardLeagueBanner>().Setup(league))),
        ];
    }

    protected override Action? PressOf(LeaderboardPositionInfo row) =>
        row.Player is { } player && player.GamerId != Model.GamerId ? () => OnPositionItemPressed(player) : null;

    protected override void OpenRewards(string leaderboardId, string leagueId, string? ribbonId) =>
        SceneManager.Instance.PushScene(new LeaderboardLeagueRewardsSceneModel(leaderboardId, leagueId, ribbonId));

    private void OnPositionItemPressed(SocialBasicInfo info)
    {
        Analytics.Instance.NavigationButtonPress($"{QV.Scene.Leaderboard}", Model.AnalyticsDetails, $"{QV.Scene.PlayerProfile}", "", "", info.GamerId);
        SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(info));
    }
}
