using System.Collections;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps the match that the player follows up to date while one of its screens is shown.</summary>
public sealed class GuildWarMatchPoll : IPollingModule
{
    private Routine? _poll;
    private bool _forced;
    private double _lastTime;

    /// <summary>The match that the player has followed last.</summary>
    private GuildWarMatchDetails? _last;

    /// <summary>Null while the player follows no match.</summary>
    public GuildWarMatchDetails? MatchDetails { get; set; }

    public bool IsPolling => _poll is { Ended: false };

    private static double Now => World.Current.Clock.Time;

    public void Initialize() => _lastTime = Now;

    public void Update(Component source, Scene scene, ChromeLayout chromeLayout)
    {
        if (IsPolling || MatchDetails is not { } match || scene is not (Scene.GuildWarPlayerList or Scene.GuildWarChat or Scene.GuildWarEnemyDetails)) return;
        var settings = ConfigManager.Data.PollSettings;
        var interval = scene == Scene.GuildWarChat ? settings.GuildChatIntervalFrequentSeconds : settings.GuildWarMatchDetailsSeconds;
        if (_forced || Now - _lastTime > interval) _poll = source.StartRoutine(Poll(match));
    }

    public void Reset()
    {
        _poll?.Stop();
        (MatchDetails, _last, _lastTime, _forced) = (null, null, Now, false);
    }

    /// <summary>Polls a match from now on. Messages that were read on an earlier visit don't count as new again.</summary>
    public void Follow(GuildWarMatchDetails match)
    {
        if (_last?.GuildWarMatchId == match.GuildWarMatchId) match.ContinueChat(_last);
        MatchDetails = _last = match;
    }

    public void ForcePoll() => _forced |= !IsPolling;

    /// <summary>Failures are ignored, since the next poll follows soon.</summary>
    private IEnumerator Poll(GuildWarMatchDetails match)
    {
        var response =
            ThriftServer.Instance.SendWithErrors(new GuildWarMatchDetailsRequest(match.GuildWarMatchId) { PollTags = match.PollTags }, muteError: true);
        yield return response;
        match.SetWithResponse(response.Payload);
        (_lastTime, _forced) = (Now, false);
    }
}
