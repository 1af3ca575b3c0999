using QV.Config;

namespace QV;

/// <summary>What a league of players offers.</summary>
public sealed class LeaderboardLeagueRewardsSceneModel(string leaderboardId, string leagueId, string? ribbonId)
    : LeagueRewardsSceneModel(Scene.LeaderboardLeagueRewards, "LEADERBOARD_LEAGUE_REWARDS", ConfigManager.Data.Leaderboards[leaderboardId].Leagues![leagueId],
        ribbonId), IStaticLocalizer
{
    private static readonly LocalizedString LEADERBOARD_LEAGUE_REWARDS_FORMAT = LocalizedString.Create("LEADERBOARD_LEAGUE_REWARDS_FORMAT",
        "{0} LEAGUE REWARDS");

    public override string Title => LEADERBOARD_LEAGUE_REWARDS_FORMAT.Format(League.Display.ToUpper());
    public override string AnalyticsDetails => $"{leaderboardId}_{leagueId}";

    /// <param name="id">A leaderboard, optionally followed by a slash and a league.</param>
    [Place("LeaderboardLeagueRewards")]
    public static SceneModel? Open(string id)
    {
        var parts = id.Split('/', 2);
        if (ConfigManager.Data.Leaderboards.GetValueOrDefault(parts[0]) is not { Leagues: { } leagues } leaderboard) return null;
        var league = parts.Length > 1 ? leagues.GetValueOrDefault(parts[1]) : leaderboard.TopLeague;
        return league is null ? null : new LeaderboardLeagueRewardsSceneModel(parts[0], league.LeaderboardLeagueId, null);
    }
}
