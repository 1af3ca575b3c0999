using QV.Config;

namespace QV;

/// <summary>A leaderboard's screen. It keeps the tab, the scroll positions and the fetched pages while other screens are open.</summary>
public abstract class StandingsSceneModel(Scene scene, string context, ILeaderboard leaderboard)
    : PlaceModel(scene, context, NavigationBarLayout.TitleAndSubtitle), IStaticLocalizer
{
    internal static readonly LocalizedString
        LEADERBOARD_MY_LEAGUE = LocalizedString.Create("LEADERBOARD_MY_LEAGUE", "MY LEAGUE"),
        LEADERBOARD_REWARDS = LocalizedString.Create("LEADERBOARD_REWARDS", "LEAGUES");

    public ILeaderboard Leaderboard => leaderboard;

    public List<LeaderboardTab> Modes { get; } = [];
    public int SelectedModeIndex { get; set; }
    public LeaderboardTab Mode => Modes[SelectedModeIndex];

    protected override Enum ShownTab => Mode;
    public override string Title => $"{leaderboard.Display}";
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string AnalyticsDetails => leaderboard.LeaderboardId;

    /// <summary>A new release may have removed the leaderboard.</summary>
    public override bool IsOver => !ConfigManager.Data.Leaderboards.ContainsKey(leaderboard.LeaderboardId)
        && !ConfigManager.Data.GuildLeaderboards.ContainsKey(leaderboard.LeaderboardId);
}
