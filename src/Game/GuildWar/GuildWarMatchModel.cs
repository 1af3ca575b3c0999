using QV.Protocol.GuildWar;

namespace QV;

/// <summary>A screen about one match. It closes when the player can no longer take part in the match, or leaves the guild.</summary>
public abstract class GuildWarMatchModel(GuildWarMatchDetails matchDetails, bool isShowingCurrentMatch) : SceneModel
{
    public GuildWarMatchDetails MatchDetails => matchDetails;

    /// <summary>The request for details of the match that aren't known yet. Null if there is none, or once the screen has read it.</summary>
    public ThriftServer.Response<GuildWarMatchDetailsResponse>? DetailsResponse { get; set; }

    /// <summary>Whether the match was running when the screen was opened.</summary>
    public bool IsShowingCurrentMatch => isShowingCurrentMatch;

    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => $"{Scene}_{AnalyticsDetails}";
    public override string AnalyticsDetails => matchDetails.ContextString;

    /// <summary>Whom and what the screen shows, for analytics.</summary>
    protected virtual string AnalyticsReason => "";

    public override bool IsOver => !matchDetails.IsOpenToPlayer;

    /// <summary>The screen of a match that ends while it is open stays, but can't be returned to.</summary>
    public override bool IsViewable() => base.IsViewable() && !(isShowingCurrentMatch && matchDetails.IsExpired());

    public override void LogAnalyticsScreenView(string? screenNameSuffix = null) =>
        Analytics.Instance.ScreenViewGuildWarMatch(matchDetails, $"{Scene}", AnalyticsDetails, AnalyticsReason);
}
