namespace QV.Server;

/// <summary>The server's clock, shared by all players. Developers can shift it for all, or for single requests.</summary>
public sealed class ServerClock
{
    private readonly AsyncLocal<TimeSpan?> _requestShift = new();

    /// <summary>The source of the real time, in UTC.</summary>
    public Func<DateTime> Source { get; set; } = static () => DateTime.UtcNow;

    public TimeSpan Shift { get; set; }

    public DateTime Now => Source() + (_requestShift.Value ?? Shift);

    /// <summary>Sets the time for all players. 0 returns to the real time.</summary>
    internal void Set(long epochMilliseconds) =>
        Shift = epochMilliseconds == 0 ? TimeSpan.Zero : DateTime.UnixEpoch.AddMilliseconds(epochMilliseconds) - Source();

    /// <summary>Sets the time for the current request only.</summary>
    internal void Travel(DateTimeOffset time) => _requestShift.Value = time.UtcDateTime - Source();
}
