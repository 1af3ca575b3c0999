namespace Vantorial.Engine;

/// <summary>The clocks of a world, in seconds. All of them use the same time source.</summary>
public sealed class Clock
{
    /// <summary>The longest time step of a frame, in seconds. Longer frames are clamped, so that animations don't jump after a hitch.</summary>
    public const double LongestFrame = 1 / 10d;

    private readonly double _start;
    private double _last;
    private int _pauses;

    public TimeSource Source { get; }

    /// <summary>The speed of game time.</summary>
    public double Rate { get; set; } = 1;

    /// <summary>Whether game time stands still, whatever its <see cref="Rate"/>.</summary>
    public bool IsPaused => _pauses > 0;

    public double Time { get; private set; }
    public float Delta { get; private set; }

    /// <summary>Like <see cref="Time"/>, but not affected by <see cref="Rate"/> or pauses.</summary>
    public double UnscaledTime { get; private set; }
    public float UnscaledDelta { get; private set; }

    /// <summary>Seconds since the world was created. Also advances within a frame, and is not clamped.</summary>
    public double RealTime => Source.Seconds - _start;

    public DateTime UtcNow => Source.UtcNow;

    /// <summary>The number of frames started so far.</summary>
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
        UnscaledDelta = (float)delta;
        if (IsPaused) delta = 0;
        Time += delta * Rate;
        Delta = (float)(delta * Rate);
    }

    /// <summary>Stops game time until the result is disposed. Several pauses can overlap.</summary>
    public IDisposable Pause() => new Standstill(this);

    private sealed class Standstill : IDisposable
    {
        private Clock? _clock;

        public Standstill(Clock clock)
        {
            _clock = clock;
            clock._pauses++;
        }

        public void Dispose()
        {
            if (_clock is not null) _clock._pauses--;
            _clock = null;
        }
    }
}
