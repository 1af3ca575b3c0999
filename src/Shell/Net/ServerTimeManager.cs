namespace QV;

/// <summary>
/// The server's clock, used for everything that depends on the time of day. Computed from the responses: the average
/// of the last three offsets to the device's clock.
/// </summary>
public sealed class ServerTimeManager : Singleton<ServerTimeManager>
{
    /// <summary>Milliseconds. No response takes so long, so a sample that differs by more belongs to another time.</summary>
    private const double Jump = 60_000;

    private readonly double[] _samples = new double[3];
    private int _sampleIndex;
    private int _sampleCount;
    private double _diffInMilliseconds;

    /// <summary>Whether the last sample came from a server with a simulated time.</summary>
    public bool GlobalTimeTravel { get; set; }

    public static DateTime FromEpoch(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    public DateTime GetUTC() => World.Clock.UtcNow.AddMilliseconds(Math.Round(_diffInMilliseconds));

    /// <summary>Samples of the simulated and the real time are never mixed.</summary>
    public void SetServerTime(long milliseconds, bool globalTimeTravel)
    {
        var difference = (FromEpoch(milliseconds) - World.Clock.UtcNow).TotalMilliseconds;
        if (globalTimeTravel != GlobalTimeTravel || Math.Abs(difference - _diffInMilliseconds) > Jump) ResetSamples();
        GlobalTimeTravel = globalTimeTravel;
        _samples[_sampleIndex++] = difference;
        _sampleCount = Math.Max(_sampleCount, _sampleIndex);
        if (_sampleIndex == _samples.Length) _sampleIndex = 0;
        _diffInMilliseconds = _samples.Take(_sampleCount).Average();
    }

    /// <summary>The current offset stays in use until the next sample arrives.</summary>
    public void ResetSamples() => _sampleIndex = _sampleCount = 0;
}
