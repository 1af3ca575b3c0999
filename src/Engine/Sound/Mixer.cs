namespace Vantorial.Engine;

/// <summary>
/// Adds up all voices. Whoever has a sound device takes the samples with <see cref="Render"/>, on a thread of its own
/// choice. Without a device the voices go on unheard, in the world's real time, so that whoever waits for one does not
/// wait for ever.
/// </summary>
public sealed class Mixer
{
    public const int Rate = 44100;

    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    private double _silentSince;

    /// <summary>Somebody takes the samples.</summary>
    public bool IsHeard { get; set; }

    /// <summary>Of everything.</summary>
    public float Volume { get; set; } = 1;

    public Mixer() => World.Current.Service<Assets>().Register(SoundClip.Read);

    public int VoiceCount
    {
        get { lock (_lock) return _voices.Count; }
    }

    public Voice Play(SoundClip clip, float volume = 1, bool loops = false, bool muted = false, bool paused = false)
    {
        var voice = new Voice(clip, volume, muted, paused, _lock) { Loops = loops };
        lock (_lock) _voices.Add(voice);
        return voice;
    }

    /// <summary>The next samples, left and right in turn.</summary>
    public void Render(Span<float> stereo)
    {
        stereo.Clear();
        lock (_lock)
        {
            for (var i = _voices.Count - 1; i >= 0; i--)
            {
                _voices[i].AddTo(stereo);
                if (_voices[i].IsOver) _voices.RemoveAt(i);
            }
        }
        foreach (ref var sample in stereo) sample = Math.Clamp(sample * Volume, -1, 1);
    }

    /// <summary>Once a frame.</summary>
    internal void Step(Clock clock)
    {
        var now = clock.RealTime;
        var passed = now - _silentSince;
        _silentSince = now;
        if (IsHeard) return;
        lock (_lock)
        {
            for (var i = _voices.Count - 1; i >= 0; i--)
            {
                _voices[i].Skip(passed * Rate);
                if (_voices[i].IsOver) _voices.RemoveAt(i);
            }
        }
    }
}
