using QV.Config;

namespace QV;

/// <summary>What the ribbons of a league offer.</summary>
/// <param name="ribbonId">The ribbon at the top of the list; null to begin with the first one.</param>
public abstract class LeagueRewardsSceneModel(Scene scene, string context, ILeaderboardLeague league, string? ribbonId) : PlaceModel(scene, context)
{
    public ILeaderboardLeague League => league;

    /// <summary>The ribbon to scroll to, until the screen has been closed once.</summary>
    public string? FocusedRibbonId { get; set; } = ribbonId;

    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
}
