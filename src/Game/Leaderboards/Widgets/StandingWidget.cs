using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A panel in a configured view that shows where the player or the player's guild stands, and opens the leaderboard. Its
/// elements below show one aspect each.
/// </summary>
public abstract class StandingWidget : Component, ITemplateAssetElement, ITemplateAssetElementRecycler
{
    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    /// <summary>Whether to show the best trophy that can be won before the first score.</summary>
    [Set] public bool LoadTopRibbonIfProvisional { get; set; }

    /// <summary>The leaderboard that is shown now. Null if the release lacks it.</summary>
    public ILeaderboard? Leaderboard { get; private set; }

    /// <summary>The linked leaderboard of the best, if the player or guild has a place there.</summary>
    public ILeaderboard? TopLeaderboard =>
        Leaderboard?.OtherTopLeaderboard is { } top && StandingPlace.Find(top) is { } place && place.Position < place.Total ? top : null;

    /// <summary>An id, or a symbol for it.</summary>
    protected abstract string LeaderboardSymbol { get; }

    protected abstract Scene Destination { get; }

    /// <summary>The name in the history of presses; by default, the object's name.</summary>
    protected virtual string? AnalyticsName => null;

    public virtual void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        Leaderboard = StandingPlace.FindLeaderboard(view.Value(LeaderboardSymbol));
        foreach (var element in Object.GetAllBelow<StandingWidgetElement>(inactiveToo: true)) element.Setup(this, view, source);
        Object.GetOrAdd<DarkenButton>().Setup(_ => OnButtonPressed(), null, AnalyticsName);
    }

    public void Recycle()
    {
        foreach (var element in Object.GetAllBelow<StandingWidgetElement>(inactiveToo: true)) element.Recycle();
    }

    /// <summary>Returns the trophy of the current place on a leaderboard, or of the place that can be reached.</summary>
    public ILeaderboardRibbon? FindRibbon(ILeaderboard? leaderboard)
    {
        if (leaderboard is null) return null;
        if (StandingPlace.Find(leaderboard) is { } place) return place.Ribbon;
        var provisional = StandingPlace.FindProvisionalLeague(leaderboard);
        var league = provisional ?? leaderboard.LowestLeague;
        return league?.RibbonIds is not { Length: > 0 } ids ? null
            : league.FindRibbon(provisional is not null && LoadTopRibbonIfProvisional ? ids[0] : ids[^1]);
    }

    /// <returns>Null if there is no such screen.</returns>
    protected virtual SceneModel? ModelFor(ILeaderboard leaderboard) =>
        NavigationUtil.ModelForSceneLocation($"{Destination}/{leaderboard.LeaderboardId}", AnalyticsFromScene, AnalyticsFromInfo ?? "");

    private void OnButtonPressed()
    {
        if (Leaderboard is null || ModelFor(Leaderboard) is not { } model) return;
        NavigationUtil.LeaveModal(this);
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{Destination}", Leaderboard.LeaderboardId);
        SceneManager.Instance.PushScene(model);
    }
}
