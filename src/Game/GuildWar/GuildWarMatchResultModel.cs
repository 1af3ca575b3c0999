using QV.Protocol.GuildWar;

namespace QV;

/// <summary>The result of a match that is over.</summary>
public sealed class GuildWarMatchResultModel(GuildWarMatchDetails match) : GuildWarMatchModel(match, isShowingCurrentMatch: false)
{
    /// <summary>Fetches the result.</summary>
    public GuildWarMatchResultModel(string activityId, string matchId) : this(new(matchId, ConfigManager.Data.GuildWarActivities[activityId])) =>
        DetailsResponse = ThriftServer.Instance.Send(new GuildWarMatchDetailsRequest(matchId));

    public string ActivityId => MatchDetails.GuildWarActivity.GuildWarActivityId;

    /// <summary>Whether the player has seen it before. Then nothing is animated, and the way out leads back.</summary>
    public bool IsSeen { get; init; }

    /// <summary>Whether the trophies still have to be counted up.</summary>
    public bool AnimateResults { get; set; } = true;

    public override Scene Scene => Scene.GuildWarMatchResult;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.SingleColor(Vantorial.Engine.Color.Parse("#05161d"));
    public override ChromeLayout ChromeLayout => ChromeLayout.None;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.None;
}
