namespace Vantorial.Engine;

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
