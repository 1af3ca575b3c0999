using System.Collections;
using QV.Profile;
using QV.Protocol.Debug;
using QV.Protocol.GuildWar;

namespace QV;

/// <summary>Lets the player take part in a guild war, for developers who look at a single screen.</summary>
internal static class GuildWarSample
{
    public static GuildWarMatch? Match => ProfileManager.Player?.GuildWars?.Values.FirstOrDefault()?.CurrentMatch;

    public static IEnumerator JoinMatch()
    {
        // Skips the questions for new players.
        StartupManager.Instance.LegalizedSetup();
        yield return ThriftServer.Instance.Send(new GuildWarResetMatchRequest(ConfigManager.Data.GuildWarActivities.GetAt(0).Key));
    }

    public static IEnumerator LoadMatch(Action<GuildWarMatchDetails> loaded)
    {
        yield return JoinMatch();
        var details = GuildWarMatchDetails.Of(Match!);
        var response = ThriftServer.Instance.Send(new GuildWarMatchDetailsRequest(details.GuildWarMatchId));
        yield return response;
        details.SetWithResponse(response.Payload);
        loaded(details);
    }
}
