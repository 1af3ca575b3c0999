using QV.Protocol.GuildWar;

namespace QV;

/// <summary>The result of a match that is over.</summary>
public sealed class GuildWarMatchResultModel(string activityId, string matchId)
    : GuildWarMatchModel(new(matchId, ConfigManager.Data.GuildWarActivities[activityId]), isShowingCurrentMatch: false)
{
    public string ActivityId => activityId;

    /// <summary>Whether the player has seen it before. Then nothing is animated, and the way out leads back.</summary>
    public bool IsSeen { get; init; }

    /// <summary>Whether the trophies still have to be counted up.</summary>
    public bool AnimateResults { get; set; } = true;

    public ThriftServer.Response<GuildWarMatchDetailsResponse>? DetailsResponse { get; set; } =
        ThriftServer.Instance.Send(new GuildWarMatchDetailsRequest(matchId));

    public override Scene Scene => Scene.GuildWarMatchResult;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.SingleColor(Vantorial.Engine.Color.Parse("#05161d"));
    public override ChromeLayout ChromeLayout => ChromeLayout.None;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.None;
}
