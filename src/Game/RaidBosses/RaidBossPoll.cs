using System.Collections;
using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>Polls the raid bosses while one of their activities is open, and reports what happened to them.</summary>
public sealed class RaidBossPoll : IPollingModule
{
    private Routine? _poll;
    private bool _forced, _hasRaidBoss;
    private double _lastTime;

    /// <summary>When the activities must be checked again, by the server's clock.</summary>
    private DateTime _nextRefresh;

    /// <summary>The bosses after the last poll.</summary>
    private List<RaidBoss>? _raidBosses;

    public bool IsPolling => _poll is { Ended: false };

    private static double Now => World.Current.Clock.Time;
    private static DateTime ServerNow => ServerTimeManager.Instance.GetUTC();

    public void Initialize()
    {
        if (!IsPolling) (_lastTime, _raidBosses) = (Now, ProfileManager.Player?.RaidBosses);
        _nextRefresh = ServerNow;
    }

    public void Update(Component source, Scene scene, ChromeLayout chromeLayout)
    {
        if (scene == Scene.BattleTraversal || IsPolling) return;
        if (_nextRefresh < ServerNow) RefreshPollCondition();
        if (!_hasRaidBoss) return;
        var settings = ConfigManager.Data.PollSettings;
        var (activityId, interval) = scene == Scene.RaidBossList
            ? ((SceneManager.Instance.CurrentSceneModel as RaidBossListModel)?.RaidBossActivityId, settings.RaidBossIntervalFrequentSeconds)
            : (null, settings.RaidBossIntervalSeconds);
        if (_forced || Now - _lastTime > interval) _poll = source.StartRoutine(Poll(activityId));
    }

    public void Reset()
    {
        _poll?.Stop();
        _lastTime = Now;
    }

    public void ForcePoll()
    {
        _forced |= !IsPolling;
        RefreshPollCondition();
    }

    public void ConfigChanged() => RefreshPollCondition();

    /// <summary>
    /// Checks whether an activity is open, and when that changes. Activities without an event are not polled, since their state has no end.
    /// </summary>
    private void RefreshPollCondition()
    {
        if (ProfileManager.Player is null) return;
        var (now, eventIds) = (ServerNow, new List<string>());
        DateTime? end = null;
        foreach (var activity in ConfigManager.Data.RaidBossActivities.Values)
        {
            if (activity.DoNotPoll || activity.Gate2 is not { } gate || Data.FirstEvent(gate) is not { } times) continue;
            eventIds.AddRange(times.Id);
            if (!UnlockUtils.HandleGate(gate, forUnlock: false)) continue;
            if (UnlockUtils.GetEventInfo(gate, unionPhases: false) is not { Phase: EventPhase.NonEvent or EventPhase.Main } info) continue;
            if (info.StartTime <= now && now <= info.EndTime && !(info.EndTime >= end)) end = info.EndTime;
        }
        _hasRaidBoss = end is not null;
        _nextRefresh = end ?? UnlockUtils.FindForwardEvent(eventIds, EventPhases.Main, unionPhases: false);
    }

    /// <summary>The response updates the profile. Failures are ignored, since the next poll follows soon.</summary>
    private IEnumerator Poll(string? activityId)
    {
        yield return ThriftServer.Instance.QueueRequest(ThriftServer.Request.For(RBListRequest.RequestWithPlayerRevisions(activityId)) with
        {
            Trace = ThriftServer.TraceLevel.Debug,
            MuteError = true,
            CustomAttempts = 1,
        });
        (_lastTime, _forced) = (Now, false);
        var bosses = ProfileManager.Player?.RaidBosses;
        RaidBossToasts.Raise(_raidBosses, bosses);
        _raidBosses = bosses;
    }
}
