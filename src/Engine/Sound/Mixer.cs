namespace Vantorial.Engine;

/// <summary>
/// Mixes all voices. The audio device calls <see cref="Render"/> on its own thread. Without a device, the voices
/// advance silently in real time, so that code waiting for their end continues.
/// </summary>
public sealed class Mixer
{
    public const int Rate = 44100;

    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    private double _silentSince;

    /// <summary>Whether an audio device reads the samples.</summary>
    public bool IsHeard { get; set; }

    /// <summary>The master volume.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Raised when a sound starts, so that tools can log what is played.</summary>
    public event Action<SoundClip>? Started;

    public Mixer() => World.Current.Service<Assets>().Register(SoundClip.Read);

    public int VoiceCount
    {
        get { lock (_lock) return _voices.Count; }
    }

    public Voice Play(SoundClip clip, float volume = 1, bool loops = false, bool muted = false, bool paused = false)
    {
        var voice = new Voice(clip, volume, muted, paused, _lock) { Loops = loops };
        lock (_lock) _voices.Add(voice);
        Started?.Invoke(clip);
        return voice;
    }

    /// <summary>Writes the next samples, left and right interleaved.</summary>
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

    /// <summary>Advances the voices once per frame if there is no audio device.</summary>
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
