using QV.Config;

namespace QV.Server;

/// <summary>The server's clock, shared by all players. Developers can shift it for all, or for single requests.</summary>
public sealed class ServerClock
{
    /// <summary>The years that calendars and tokens can handle.</summary>
    private static readonly DateTime Earliest = new(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc), Latest = new(2100, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>How late requests can arrive: clients repeat lost ones, and their clocks lag behind by the latency of responses.</summary>
    private static readonly TimeSpan LongestDelay = TimeSpan.FromMinutes(1);

    /// <summary>
    /// How far the machine's clock may be behind for a moment. What players would lose is corrected only if it is further in the future than that.
    /// </summary>
    internal static readonly TimeSpan LargestLag = TimeSpan.FromDays(1);

    private readonly AsyncLocal<TimeSpan?> _requestShift = new();

    /// <summary>The source of the real time, in UTC.</summary>
    public Func<DateTime> Source { get; set; } = SteadyTime.ReadMachine;

    /// <summary>The difference to the real time, for all players.</summary>
    /// <exception cref="ArgumentException">It leads too far.</exception>
    public TimeSpan Shift
    {
        get;
        set => field = value >= Earliest - Source() && value <= Latest - Source() ? value
            : throw new ArgumentException("the time has to be between 2000 and 2100");
    }

    public DateTime Now => Source() + (_requestShift.Value ?? Shift);

    /// <summary>Returns whether the condition holds now, or held a minute ago, since requests can arrive late.</summary>
    internal bool IsOpenOrJustWas(Func<bool> isOpen)
    {
        if (isOpen()) return true;
        var shift = _requestShift.Value;
        _requestShift.Value = (shift ?? Shift) - LongestDelay;
        try { return isOpen(); }
        finally { _requestShift.Value = shift; }
    }

    /// <summary>Sets the time for all players. 0 returns to the real time.</summary>
    /// <exception cref="ArgumentException">It is too far away.</exception>
    internal void Set(long epochMilliseconds) =>
        Shift = epochMilliseconds == 0 ? TimeSpan.Zero : TimeSpan.FromMilliseconds(epochMilliseconds) - (Source() - DateTime.UnixEpoch);

    /// <summary>Sets the time for the current request only.</summary>
    internal void Travel(DateTimeOffset time) => _requestShift.Value = time.UtcDateTime - Source();

    /// <summary>Returns the earlier of two times.</summary>
    internal static DateTimeUTC Earlier(DateTimeUTC time, DateTime latest)
    {
        var limit = DateTimeUTC.FromDateTime(latest);
        return time.CompareTo(limit) > 0 ? limit : time;
    }
}
