using System.Diagnostics;

namespace Vantorial.Engine;

/// <summary>Where a world's time comes from. Tests set and step a <see cref="ManualTime"/>.</summary>
public abstract class TimeSource
{
    /// <summary>Seconds since some start; never runs backwards.</summary>
    public abstract double Seconds { get; }

    public abstract DateTime UtcNow { get; }
}

public sealed class SystemTime : TimeSource
{
    private readonly long _start = Stopwatch.GetTimestamp();

    public override double Seconds => Stopwatch.GetElapsedTime(_start).TotalSeconds;
    public override DateTime UtcNow => DateTime.UtcNow;
}

public sealed class ManualTime : TimeSource
{
    private readonly DateTime _start;
    private double _seconds;

    /// <param name="start">The device's date at the start; a fixed one by default, so that every run is alike.</param>
    public ManualTime(DateTime? start = null) => _start = start ?? new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    public override double Seconds => _seconds;
    public override DateTime UtcNow => _start.AddSeconds(_seconds);

    public void Advance(double seconds) => _seconds += seconds;
}

/// <summary>The clocks of a world: all of them from one source, all in seconds.</summary>
public sealed class Clock
{
    /// <summary>A longer frame counts as this long, so that animations don't jump after a hitch.</summary>
    public const double LongestFrame = 1 / 10d;

    private readonly double _start;
    private double _last;

    public TimeSource Source { get; }

    /// <summary>Game time runs at this rate; 0 pauses it.</summary>
    public double Rate { get; set; } = 1;

    public double Time { get; private set; }
    public float Delta { get; private set; }

    /// <summary>Like <see cref="Time"/>, but without the rate.</summary>
    public double UnscaledTime { get; private set; }
    public float UnscaledDelta { get; private set; }

    /// <summary>Since the start of the world, also within a frame, however long that takes.</summary>
    public double RealTime => Source.Seconds - _start;

    public DateTime UtcNow => Source.UtcNow;

    /// <summary>Frames begun so far.</summary>
    public long Frame { get; private set; }

    internal Clock(TimeSource source)
    {
        Source = source;
        _start = _last = source.Seconds;
    }

    internal void BeginFrame()
    {
        var now = Source.Seconds;
        var delta = Math.Min(now - _last, LongestFrame);
        _last = now;
        Frame++;
        UnscaledTime += delta;
        Time += delta * Rate;
        UnscaledDelta = (float)delta;
        Delta = (float)(delta * Rate);
    }
}
