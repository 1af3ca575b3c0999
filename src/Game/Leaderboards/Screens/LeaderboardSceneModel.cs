using QV.Config;

namespace QV;

/// <summary>The leaderboard of players, seen from one of them.</summary>
public sealed class LeaderboardSceneModel : StandingsSceneModel
{
    public string GamerId { get; }
    public LeaderboardDataSource PlayerLeagueDataSource { get; }

    /// <summary>Null if the own tab shows the top league already.</summary>
    public LeaderboardDataSource? TopLeagueDataSource { get; }

    private LeaderboardSceneModel(Leaderboard leaderboard, string gamerId) : base(Scene.Leaderboard, "LEADERBOARD", leaderboard)
    {
        (GamerId, PlayerLeagueDataSource) = (gamerId, LeaderboardDataSource.SourceByGamer(leaderboard.LeaderboardId, gamerId));
        Modes.Add(LeaderboardTab.OwnLeague);
        if (gamerId == OwnGamerId) TopLeagueDataSource = FindTopLeague(leaderboard);
        if (TopLeagueDataSource is not null) Modes.Add(LeaderboardTab.TopLeague);
        if (leaderboard.LeaderboardLeagueIds.Length > 1) Modes.Add(LeaderboardTab.LeagueRewards);
    }

    private static string OwnGamerId => ProfileManager.Player?.BasicInfo?.GamerId ?? "";

    public override string AnalyticsDetails => Mode == LeaderboardTab.TopLeague ? TopLeagueDataSource!.Leaderboard.LeaderboardId : base.AnalyticsDetails;

    public static LeaderboardSceneModel LeaderboardByGamer(string leaderboardId, string gamerId) =>
        new(ConfigManager.Data.Leaderboards[leaderboardId], gamerId);

    [Place("Leaderboard")]
    public static SceneModel? Open(string id) => ConfigManager.Data.Leaderboards.ContainsKey(id) ? LeaderboardByGamer(id, OwnGamerId) : null;

    protected override StandingsSceneModel CreateSuccessor() => LeaderboardByGamer(Leaderboard.LeaderboardId, GamerId);

    private static LeaderboardDataSource? FindTopLeague(Leaderboard leaderboard)
    {
        var other = leaderboard.TopLeaderboard;
        var top = other?.TopLeague ?? leaderboard.Leagues!.GetValueOrDefault(leaderboard.TopLeagueId);
        if (leaderboard.LeaderboardLeagueIds.Length < 2 || top is null) return null;
        var (id, player) = (top.LeaderboardId, ProfileManager.Player);
        var league = player.Leaderboards?.GetValueOrDefault(id)?.LeaderboardLeagueId;
        if (other is null && league == top.LeaderboardLeagueId) return null;
        return other?.InLeaderboardPlacement == true && league == top.LeaderboardLeagueId
            ? LeaderboardDataSource.SourceByGamer(id, OwnGamerId) : LeaderboardDataSource.SourceByLeaderboard(id, top.LeaderboardLeagueId);
    }
}
