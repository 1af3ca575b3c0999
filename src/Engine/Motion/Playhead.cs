namespace Vantorial.Engine;

/// <summary>A playback position with events at fixed times. After each <see cref="Advance"/>, call <see cref="Pass"/> until it returns -1.</summary>
internal struct Playhead(float length, bool loops)
{
    private int _next;

    public readonly float Length => length;

    /// <summary>If set to false during playback, the current cycle is the last one.</summary>
    public bool Loops { get; set; } = loops;

    public float Time { get; private set; }

    /// <summary>Whether a non-looping playback has reached its end.</summary>
    public readonly bool Ended => !Loops && Time >= length;

    public void Advance(float seconds) => Time = Loops ? Time + seconds : Math.Clamp(Time + seconds, 0, length);

    /// <summary>
    /// Returns the index of the next event that was passed, or -1. In a loop, events at the end of a cycle come before
    /// those of the next cycle.
    /// </summary>
    public int Pass(ReadOnlySpan<float> moments)
    {
        while (true)
        {
            if (_next < moments.Length && moments[_next] <= Time) return _next++;
            if (!Loops || (Time >= 0 && Time < length)) return -1;
            if (length <= 0)
            {
                Time = 0;
                return -1;
            }
            if (Time < 0) Seek(Time + length, moments);
            else Seek(Time - length, []);
        }
    }

    /// <summary>Jumps to a time without reporting the events in between. If looping, times beyond the length wrap around.</summary>
    public void Seek(float time, ReadOnlySpan<float> moments)
    {
        Time = Loops && length > 0 && time >= length ? time % length : time;
        _next = 0;
        while (_next < moments.Length && moments[_next] < Time) _next++;
    }
}
