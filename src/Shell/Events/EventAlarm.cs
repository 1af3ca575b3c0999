namespace QV;

/// <summary>
/// Signals when an event may have changed: at its next start or end on the server's clock, or with a new
/// configuration. It is polled every frame, so that a suspended machine or an adjusted clock can't delay it.
/// </summary>
internal struct EventAlarm
{
    private DateTime _time;
    private int _configRev;

    public readonly bool Rings => _time != default && (_configRev != ConfigManager.Rev || ServerTimeManager.Instance.GetUTC() >= _time);

    /// <summary>A time in the past means that no change is expected.</summary>
    public void Set(DateTime time) => (_time, _configRev) = (time > ServerTimeManager.Instance.GetUTC() ? time : DateTime.MaxValue, ConfigManager.Rev);

    public void Stop() => _time = default;
}
