namespace QV;

/// <summary>
/// A placeholder for a screen that isn't built yet. When a real model declares the same place, it replaces this one.
/// </summary>
public sealed class NamedPlaceModel(Scene scene, string argument = "") : PlaceModel(scene, scene.ToString())
{
    /// <summary>The id of the item to show.</summary>
    public string Argument => argument;

    public override string AnalyticsDetails => argument;

    public override TabBar.TabBarButton Tab => Scene switch
    {
        Scene.CampaignMap or Scene.RegionMap or Scene.DungeonQuest => TabBar.TabBarButton.Play,
        _ => TabBar.TabBarButton.None,
    };

    public override string Title => Scene switch
    {
        Scene.CampaignMap or Scene.RegionMap => $"{PlaceholderTitles.Map}",
        _ => base.Title,
    };

    private static Config.Data Data => ConfigManager.Data;

    [Place("DefenderTeamGvgSetup", IsPlaceholder = true)]
    public static SceneModel DefenderTeamGvgSetup(string id) => new NamedPlaceModel(Scene.DefenderTeamManagement, id);

    [Place("Leaderboard", IsPlaceholder = true)]
    public static SceneModel? Leaderboard(string id) => Known(Scene.Leaderboard, id, Data.Leaderboards.ContainsKey);

    [Place("LeaderboardLeagueRewards", IsPlaceholder = true)]
    public static SceneModel? LeaderboardLeagueRewards(string id) => Known(Scene.LeaderboardLeagueRewards, id, Data.Leaderboards.ContainsKey);

    [Place("GuildLeaderboard", IsPlaceholder = true)]
    public static SceneModel? GuildLeaderboard(string id) => Known(Scene.GuildLeaderboard, id, Data.GuildLeaderboards.ContainsKey);

    [Place("GuildLeaderboardRewards", IsPlaceholder = true)]
    public static SceneModel? GuildLeaderboardRewards(string id) => Known(Scene.GuildLeaderboardRewards, id, Data.GuildLeaderboards.ContainsKey);

    [Place("GuildLeaderboardLeagueRewards", IsPlaceholder = true)]
    public static SceneModel? GuildLeaderboardLeagueRewards(string id) => Known(Scene.GuildLeaderboardLeagueRewards, id, Data.GuildLeaderboards.ContainsKey);

    /// <summary>An id, optionally followed by a slash and details.</summary>
    private static NamedPlaceModel? Known(Scene scene, string argument, Func<string, bool> isKnown) => isKnown(argument.Split('/')[0]) ? new(scene, argument) : null;
}
