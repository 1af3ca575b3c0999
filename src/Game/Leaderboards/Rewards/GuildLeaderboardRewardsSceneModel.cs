using QV.Config;

namespace QV;

/// <summary>What a league of guilds offers.</summary>
public sealed class GuildLeaderboardRewardsSceneModel(string leaderboardId, string leagueId, string? ribbonId)
    : LeagueRewardsSceneModel(Scene.GuildLeaderboardRewards, "GUILDLEADERBOARD_REWARDS",
        ConfigManager.Data.GuildLeaderboards[leaderboardId].Leagues![leagueId], ribbonId), IStaticLocalizer
{
    private static readonly LocalizedString GUILDLEADERBOARD_REWARDTITLE = LocalizedString.Create("GUILDLEADERBOARD_REWARDTITLE", "GUILD REWARDS");

    public override string Title => $"{GUILDLEADERBOARD_REWARDTITLE}";
    public override string AnalyticsDetails => leaderboardId;

    /// <inheritdoc cref="LeaderboardLeagueRewardsSceneModel.Open"/>
    [Place("GuildLeaderboardRewards")]
    public static SceneModel? Open(string id)
    {
        var parts = id.Split('/', 2);
        if (ConfigManager.Data.GuildLeaderboards.GetValueOrDefault(parts[0]) is not { Leagues: { } leagues } leaderboard) return null;
        var league = parts.Length > 1 ? leagues.GetValueOrDefault(parts[1]) : leaderboard.TopLeague;
        return league is null ? null : new GuildLeaderboardRewardsSceneModel(parts[0], league.LeaderboardLeagueId, null);
    }
}
