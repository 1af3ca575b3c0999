namespace Vantorial.Engine;

/// <summary>
/// A place in something that runs for a while, once or in laps, with moments on its way. After each
/// <see cref="Advance"/>, ask <see cref="Pass"/> until it has no more moments to tell.
/// </summary>
internal struct Playhead(float length, bool loops)
{
    private int _next;

    public readonly float Length => length;

    /// <summary>Switched off on the way, the present lap is the last.</summary>
    public bool Loops { get; set; } = loops;

    public float Time { get; private set; }

    /// <summary>It ran once and arrived. What loops never ends.</summary>
    public readonly bool Ended => !Loops && Time >= length;

    public void Advance(float seconds) => Time = Loops ? Time + seconds : Math.Clamp(Time + seconds, 0, length);

    /// <summary>The next moment that was reached, by its number, or -1. A lap's last moments come before the next lap's first.</summary>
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

    /// <summary>Jumps there, past the moments in between. What loops takes later times for those of a lap.</summary>
    public void Seek(float time, ReadOnlySpan<float> moments)
    {
        Time = Loops && length > 0 && time >= length ? time % length : time;
        _next = 0;
        while (_next < moments.Length && moments[_next] < Time) _next++;
    }
}
