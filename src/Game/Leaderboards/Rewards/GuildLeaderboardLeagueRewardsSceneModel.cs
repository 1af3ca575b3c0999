using QV.Config;

namespace QV;

/// <summary>All leagues of a leaderboard of guilds, with what the first place of each gets.</summary>
public sealed class GuildLeaderboardLeagueRewardsSceneModel(string leaderboardId)
    : PlaceModel(Scene.GuildLeaderboardLeagueRewards, "GUILDLEADERBOARD_LEAGUE_REWARDS"), IStaticLocalizer
{
    private static readonly LocalizedString GUILDLEADERBOARD_LEAGUE_REWARDS_FORMAT = LocalizedString.Create("GUILDLEADERBOARD_LEAGUE_REWARDS_FORMAT",
        "{0} GUILD LEAGUE REWARDS");

    public GuildLeaderboard Leaderboard => ConfigManager.Data.GuildLeaderboards[leaderboardId];

    /// <summary>The name of the leaderboard has a line of its own, since both are long.</summary>
    public override string Title => GUILDLEADERBOARD_LEAGUE_REWARDS_FORMAT.Format($"{Leaderboard.Display.ToUpper()}\n");
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string AnalyticsDetails => leaderboardId;

    /// <summary>A new release may have removed the leaderboard.</summary>
    public override bool IsOver => !ConfigManager.Data.GuildLeaderboards.ContainsKey(leaderboardId);

    [Place("GuildLeaderboardLeagueRewards")]
    public static SceneModel? Open(string id) => ConfigManager.Data.GuildLeaderboards.ContainsKey(id) ? new GuildLeaderboardLeagueRewardsSceneModel(id) : null;
}
