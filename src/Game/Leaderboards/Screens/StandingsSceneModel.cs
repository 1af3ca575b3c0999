using QV.Config;

namespace QV;

/// <summary>A leaderboard's screen. It keeps the tab, the scroll positions and the fetched pages while other screens are open.</summary>
public abstract class StandingsSceneModel(Scene scene, string context, ILeaderboard leaderboard)
    : PlaceModel(scene, context, NavigationBarLayout.TitleAndSubtitle), IStaticLocalizer
{
    internal static readonly LocalizedString
        LEADERBOARD_MY_LEAGUE = LocalizedString.Create("LEADERBOARD_MY_LEAGUE", "MY LEAGUE"),
        LEADERBOARD_REWARDS = LocalizedString.Create("LEADERBOARD_REWARDS", "LEAGUES");

    /// <summary>Older standings are fetched again. The machine may have slept while the screen was open.</summary>
    private static readonly TimeSpan LongestAge = TimeSpan.FromHours(1);

    private readonly DateTime _opened = ServerTimeManager.Instance.GetUTC();
    private readonly (DateTime Starts, bool HasStarted)? _season = FindSeason(leaderboard);

    public ILeaderboard Leaderboard => leaderboard;

    public List<LeaderboardTab> Modes { get; } = [];
    public int SelectedModeIndex { get; set; }
    public LeaderboardTab Mode => Modes[SelectedModeIndex];

    protected override Enum ShownTab => Mode;
    public override string Title => $"{leaderboard.Display}";
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string AnalyticsDetails => leaderboard.LeaderboardId;

    /// <summary>The standings are those of one season and time. A new release may have removed the leaderboard.</summary>
    public override bool IsOver => !Exists || HasNewSeason || (ServerTimeManager.Instance.GetUTC() - _opened).Duration() > LongestAge;

    /// <summary>Shows the present standings, in the same tab if the season has one.</summary>
    public override SceneModel? Successor
    {
        get
        {
            if (!Exists || !IsOver) return null;
            var successor = CreateSuccessor();
            successor.SelectedModeIndex = Math.Max(0, successor.Modes.IndexOf(Mode));
            return successor;
        }
    }

    private bool HasNewSeason => FindSeason(leaderboard) is { } current && current != _season;

    private bool Exists => ConfigManager.Data.Leaderboards.ContainsKey(leaderboard.LeaderboardId)
        || ConfigManager.Data.GuildLeaderboards.ContainsKey(leaderboard.LeaderboardId);

    protected abstract StandingsSceneModel CreateSuccessor();

    /// <summary>
    /// Returns the current season, or null between two seasons. The places of the last one disappear when the next one is announced, but its top
    /// league is shown until the next one has started.
    /// </summary>
    private static (DateTime Starts, bool HasStarted)? FindSeason(ILeaderboard leaderboard) =>
        UnlockUtils.GetEventInfo(leaderboard.EventIds, leaderboard.EventPhases, unionPhases: true) is { } season
            ? (season.MainStartTime, season.Phase != EventPhase.Preview) : null;
}
