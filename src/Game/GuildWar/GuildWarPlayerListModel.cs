using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV;

/// <summary>The players of one side of a match.</summary>
public sealed class GuildWarPlayerListModel(GuildWarMatchDetails matchDetails, GuildWarMatch.Side displaySide, bool isShowingCurrentMatch)
    : GuildWarMatchModel(matchDetails, isShowingCurrentMatch)
{
    public GuildWarMatch.Side DisplaySide => displaySide;

    /// <summary>The scrolls for the next battle, shared with the screens that this one opens.</summary>
    public ScrollEquipUtil ScrollUtil { get; init; } = new(ProfileManager.Player, matchDetails.GuildWarActivity);

    public override Scene Scene => Scene.GuildWarPlayerList;
    public override string AnalyticsDetails => $"{displaySide}_{MatchDetails.ContextString}";

    /// <summary>Creates the list of opponents in the running match, which is polled from now on.</summary>
    public static GuildWarPlayerListModel GoToCurrentMatch(GuildWarMatch match)
    {
        var details = GuildWarMatchDetails.Of(match);
        PollingManager.Instance.GetPollingModule<GuildWarMatchPoll>()?.Follow(details);
        return new(details, GuildWarMatch.Side.Theirs, isShowingCurrentMatch: true)
        {
            DetailsResponse = ThriftServer.Instance.Send(new GuildWarMatchDetailsRequest(match.MatchId)),
        };
    }
}
