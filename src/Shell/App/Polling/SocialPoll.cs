using System.Collections;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Polls for friends, messages and guild chat, more often while a screen shows them.</summary>
public sealed class SocialPoll : IPollingModule
{
    private Routine? _poll;
    private bool _forced;
    private double _lastTime;

    public bool IsPolling => _poll is { Ended: false };

    private static double Now => World.Current.Clock.Time;

    public void Initialize() => _lastTime = Now;

    public void Update(Component source, Scene scene, ChromeLayout chromeLayout)
    {
        if (IsPolling || Interval(scene, chromeLayout) is not { } interval) return;
        if (_forced || Now - _lastTime > interval) _poll = source.StartRoutine(Poll());
    }

    public void Reset()
    {
        _poll?.Stop();
        _lastTime = Now;
    }

    public void ForcePoll() => _forced |= !IsPolling;

    /// <returns>The seconds between two polls, or null if the current screen doesn't need them.</returns>
    private double? Interval(Scene scene, ChromeLayout chromeLayout)
    {
        var settings = ConfigManager.Data.PollSettings;
        return scene switch
        {
            Scene.MessageCenter or Scene.FriendManagement or Scene.GuildWarOverview => settings.SocialIntervalFrequentSeconds,
            Scene.GuildChat => settings.GuildChatIntervalFrequentSeconds,
            _ when _forced || chromeLayout.HasFlag(ChromeLayout.TabButtonsBar) => settings.SocialIntervalSeconds,
            _ => null,
        };
    }

    /// <summary>The response updates the profile. Failures are ignored, since the next poll follows soon.</summary>
    private IEnumerator Poll()
    {
        yield return ThriftServer.Instance.QueueRequest(
            ThriftServer.Request.For(new PollSocialDataRequest { SocialPollTags = ProfileManager.Player?.SocialPollTags }) with
            {
                Trace = ThriftServer.TraceLevel.Debug,
                MuteError = true,
                CustomAttempts = 1,
            });
        (_lastTime, _forced) = (Now, false);
    }
}
