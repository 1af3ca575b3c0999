using System.Collections;
using System.Globalization;
using QV.Protocol.Auth;
using QV.Protocol.Debug;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Simulates another time for developers: requests ask the server to answer as of that time, which only a developer
/// server does. The chosen time is kept for the next run.
/// </summary>
public sealed class DebugTimeTravelManager : Singleton<DebugTimeTravelManager>
{
    private const string TimeTravelEnabledKey = "TIMETRAVEL_ENABLED", TimeTravelTargetUtcStringKey = "TIMETRAVEL_TARGETUTC_STRING";
    private const string StoredFormat = "yyyy:MM:dd:HH:mm:ss";

    /// <summary>Offset from the device's clock.</summary>
    private TimeSpan _distance;

    public bool IsEnabled { get; private set; }

    public DateTime GetTargetNowUTC() => World.Clock.UtcNow + _distance;

    public string GetTargetNowUTCEpochMillisecondsString() => GetTargetNowUTC().UnixMilliseconds.ToString(CultureInfo.InvariantCulture);

    public void StartTimeTravelUtc(DateTime utc)
    {
        (IsEnabled, _distance) = (true, utc - World.Clock.UtcNow);
        Store();
    }

    /// <summary>Sets the time without switching it on or off.</summary>
    public void SetTimeTravelUtc(DateTime utc)
    {
        _distance = utc - World.Clock.UtcNow;
        Store();
    }

    public void StopTimeTravel()
    {
        IsEnabled = false;
        Store();
    }

    public void MoveTimeTravelHours(double hours)
    {
        _distance += TimeSpan.FromHours(hours);
        Store();
    }

    /// <summary>Synchronises the clock with the server, and polls for changes that the new time brings.</summary>
    public IEnumerator SyncWithServer()
    {
        // Small differences would be taken for delays, and averaged.
        ServerTimeManager.Instance.ResetSamples();
        yield return ThriftServer.Instance.Send(new WhoAmiRequest()).Blocking();
        PollingManager.Instance.ForcePollAll();
    }

    /// <summary>Moves the clock of a developer's server for all players.</summary>
    /// <param name="epochMilliseconds">0 returns to the real time.</param>
    public IEnumerator SetGlobalTimeTravel(long epochMilliseconds)
    {
        yield return ThriftServer.Instance.Send(new SetGlobalTimeTravelRequest(epochMilliseconds)).Blocking();
        yield return SyncWithServer();
    }

    /// <summary>Players who have once tried it in safe mode are not affected.</summary>
    protected override void OnCreated()
    {
        if (!DebugOptions.ShowDebugOptions) return;
        var settings = World.Service<StoredSettings>();
        if (!DateTime.TryParseExact(settings.GetText(TimeTravelTargetUtcStringKey), StoredFormat, CultureInfo.InvariantCulture,
                DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var target)) return;
        (IsEnabled, _distance) = (settings.GetInt(TimeTravelEnabledKey) != 0, target - World.Clock.UtcNow);
    }

    private void Store()
    {
        var settings = World.Service<StoredSettings>();
        settings.Set(TimeTravelEnabledKey, IsEnabled ? 1 : 0);
        settings.Set(TimeTravelTargetUtcStringKey, GetTargetNowUTC().ToString(StoredFormat, CultureInfo.InvariantCulture));
        settings.Save();
    }
}
