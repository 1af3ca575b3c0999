using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists all leagues of guilds, and tells where the player's guild stands.</summary>
public sealed class GuildLeaderboardLeagueRewardsSceneController : SceneController<GuildLeaderboardLeagueRewardsSceneModel>
{
    private TableSections _table = null!;
    private BannerPools? _banners;
    private ObjectPool? _cells;
    private GuildRewardSections? _rewards;

    [Set] public required TableRect TableRect { get; init; }
    [Set] public required LeagueExplanation RewardExplanation { get; init; }

    /// <summary>The parent of what is out of view.</summary>
    [Set] public required SceneObject EmptyPanel { get; init; }

    public override SceneModel DebugSceneModel() => GuildLeaderboardLeagueRewardsSceneModel.Open(ConfigManager.Data.GuildLeaderboards.GetAt(0).Key)!;

    public override IEnumerator SetupAssetDependencies()
    {
        AssetLoader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets[Model!.Leaderboard.LeagueTopRewardBannerAssetId!]);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        ChromeManager.Instance.Cards.OptimizeAllPoolsForUI(ObjectPool.DEFAULT_AUTO_INACTIVE_COUNT, MainPanel!);
        var leaderboard = Model!.Leaderboard;
        (_banners, _cells, _table) = (new(AssetLoader, EmptyPanel), ObjectPool.Of("leaderboards/reward", EmptyPanel), new(TableRect));
        _rewards = new(_cells, EmptyPanel);
        var info = GuildLeaderboardUtils.GetLeaderboardInfo(leaderboard.LeaderboardId, ProfileManager.Player, ConfigManager.Data);
        RewardExplanation.Show(leaderboard, info.ProfileLeaderboard is null ? null : info.League?.LeaderboardLeagueId, info.DivisionId);
        var headings = _banners.PoolForLeagues(leaderboard.LeagueTopRewardBannerAssetId!);
        _table.Reload(
        [
            new ObjectSection(EmptyPanel) { Header = RewardExplanation.Object, Spacing = 6 },
            .. leaderboard.GuildLeaderboardLeagueIds.Select(id => leaderboard.Leagues![id])
                .SelectMany(league => _rewards.Find(league.TopRibbon, headings, heading => heading.Need<LeaderboardLeagueBanner>().Setup(league))),
        ], Model.VerticalNormalizedPosition);
        yield return null;
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        Model!.VerticalNormalizedPosition = _table.Position;
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        _table.Recycle();
        ChromeManager.Instance.Cards.ResetOptimizeAllPoolsForUI();
    }

    protected override void OnDestroyed()
    {
        _cells?.Destroy();
        _rewards?.Destroy();
        _banners?.Destroy();
        base.OnDestroyed();
    }
}
