namespace QV;

/// <summary>
/// Rings when an event may have changed: at the moment itself by the server's clock, and with another configuration. It
/// is asked in every frame, so that neither a machine that slept nor a clock that was put right can make it late.
/// </summary>
internal struct EventAlarm
{
    private DateTime _time;
    private int _configRev;

    public readonly bool Rings => _time != default && (_configRev != ConfigManager.Rev || ServerTimeManager.Instance.GetUTC() >= _time);

    /// <summary>A time that has passed means that nothing is to come.</summary>
    public void Set(DateTime time) => (_time, _configRev) = (time > ServerTimeManager.Instance.GetUTC() ? time : DateTime.MaxValue, ConfigManager.Rev);

    public void Stop() => _time = default;
}
