namespace QV;

/// <summary>
/// The server's clock, by which everything is timed that has to do with the time of day. It is learned from the
/// answers: the mean of the last three differences to the device's clock.
/// </summary>
public sealed class ServerTimeManager : Singleton<ServerTimeManager>
{
    private readonly double[] _samples = new double[3];
    private int _sampleIndex;
    private int _sampleCount;
    private double _diffInMilliseconds;

    /// <summary>The last sample came from a server whose clock is shifted.</summary>
    public bool GlobalTimeTravel { get; set; }

    public static DateTime FromEpoch(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    public DateTime GetUTC() => World.Clock.UtcNow.AddMilliseconds(Math.Round(_diffInMilliseconds));

    /// <summary>Samples of a shifted clock and of the real one never mix.</summary>
    public void SetServerTime(long milliseconds, bool globalTimeTravel)
    {
        if (globalTimeTravel != GlobalTimeTravel) ResetSamples();
        GlobalTimeTravel = globalTimeTravel;
        _samples[_sampleIndex++] = (FromEpoch(milliseconds) - World.Clock.UtcNow).TotalMilliseconds;
        _sampleCount = Math.Max(_sampleCount, _sampleIndex);
        if (_sampleIndex == _samples.Length) _sampleIndex = 0;
        _diffInMilliseconds = _samples.Take(_sampleCount).Average();
    }

    /// <summary>The difference stays in use until the next sample replaces it.</summary>
    public void ResetSamples() => _sampleIndex = _sampleCount = 0;
}
