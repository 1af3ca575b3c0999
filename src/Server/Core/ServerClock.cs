namespace QV.Server;

/// <summary>The time that all players share. Developers may shift it, and travel in it alone.</summary>
public sealed class ServerClock
{
    private readonly AsyncLocal<TimeSpan?> _journey = new();

    /// <summary>What it goes by, in UTC.</summary>
    public Func<DateTime> Source { get; set; } = static () => DateTime.UtcNow;

    public TimeSpan Shift { get; set; }

    public DateTime Now => Source() + (_journey.Value ?? Shift);

    /// <summary>Sets the time for all players. 0 returns to the real time.</summary>
    internal void Set(long epochMilliseconds) => Shift = epochMilliseconds == 0 ? TimeSpan.Zero : DateTime.UnixEpoch.AddMilliseconds(epochMilliseconds) - Source();

    /// <summary>Until the request that is being served has its answer, it is that time for it, and for nobody else.</summary>
    internal void Travel(DateTimeOffset time) => _journey.Value = time.UtcDateTime - Source();
}
