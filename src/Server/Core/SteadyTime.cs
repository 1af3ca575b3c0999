using System.Runtime.InteropServices;

namespace QV.Server;

/// <summary>
/// The time of a machine whose clock can be wrong for a moment. Much that follows from the time is final, such as the prizes of a season. So a jump of the
/// clock counts only after it has held for ten minutes; until then, the time that has passed since the last reading does. Soon after the start each jump
/// counts at once, since many machines correct their clock then.
/// </summary>
/// <param name="clock">The machine's clock, in UTC.</param>
/// <param name="uptime">The time since any moment, with sleep. Nobody can set it. If it stands still, each jump of the clock counts at once.</param>
internal sealed partial class SteadyTime(Func<DateTime> clock, Func<TimeSpan> uptime)
{
    /// <summary>The system's number of the clock that includes sleep.</summary>
    private const int BootTime = 7;

    private static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1), Proof = TimeSpan.FromMinutes(10), Interval = TimeSpan.FromMinutes(1);

    private static readonly SteadyTime Machine = new(static () => DateTime.UtcNow, ReadUptime);

    /// <summary>Reads the clock also while nobody plays. Otherwise a correction would count only ten minutes after the next request.</summary>
    private static readonly Timer Readings = new(static _ => Machine.Read(), null, Interval, Interval);

    private readonly Lock _lock = new();
    private TimeSpan? _start;
    private (DateTime Time, TimeSpan Uptime)? _last;
    private (TimeSpan Length, TimeSpan Since)? _jump;

    /// <summary>Returns the time of this machine, in UTC.</summary>
    public static DateTime ReadMachine() => Machine.Read();

    public DateTime Read()
    {
        lock (_lock)
        {
            var (time, now) = (clock(), uptime());
            var (start, last) = (_start ??= now, _last ?? (time, now));
            var expected = last.Time + (now - last.Uptime);
            var length = time - expected;
            if (now - start >= Proof && length.Duration() > Tolerance)
            {
                if (_jump is not { } jump || (length - jump.Length).Duration() > Tolerance) _jump = jump = (length, now);
                if (now - jump.Since < Proof) return expected;
            }
            (_last, _jump) = ((time, now), null);
            return time;
        }
    }

    /// <summary>
    /// Returns the system's uptime with sleep, or zero on systems where that is unknown. <see cref="Environment.TickCount64"/> leaves out sleep on Linux.
    /// </summary>
    internal static TimeSpan ReadUptime() => TimeSpan.FromMilliseconds(
        OperatingSystem.IsWindows() ? (long)GetTickCount64()
        : OperatingSystem.IsLinux() && clock_gettime(BootTime, out var time) == 0 ? time.Seconds * 1000L + time.Nanoseconds / 1_000_000
        : 0);

    [LibraryImport("kernel32")]
    private static partial ulong GetTickCount64();

    [LibraryImport("libc")]
    private static partial int clock_gettime(int clock, out SystemTime time);

    private readonly record struct SystemTime(nint Seconds, nint Nanoseconds);
}
