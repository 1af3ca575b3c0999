namespace Vantorial.Engine;

/// <summary>
/// Adds up all voices. Whoever has a sound device takes the samples with <see cref="Render"/>, on a thread of its own
/// choice; without a device, the game plays on in silence.
/// </summary>
public sealed class Mixer
{
    public const int Rate = 44100;

    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];

    /// <summary>Of everything.</summary>
    public float Volume { get; set; } = 1;

    public Mixer() => World.Current.Service<Assets>().Register(SoundClip.Read);

    public int VoiceCount
    {
        get { lock (_lock) return _voices.Count; }
    }

    public Voice Play(SoundClip clip, float volume = 1, bool loops = false)
    {
        var voice = new Voice(clip, volume) { Loops = loops };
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
                if (!_voices[i].AddTo(stereo)) _voices.RemoveAt(i);
        }
        foreach (ref var sample in stereo) sample = Math.Clamp(sample * Volume, -1, 1);
    }
}

/// <summary>One playing of a clip.</summary>
public sealed class Voice
{
    /// <summary>Changes of volume take this long at least, or they would click.</summary>
    private const float Softness = 0.005f;

    private double _frame;
    private float _shown, _goal, _step;
    private volatile bool _isStopping, _isOver;

    public SoundClip Clip { get; }
    public bool Loops { get; set; }
    public bool Paused { get; set; }
    public bool Muted { get; set; }

    /// <summary>It has played to its end, or was stopped.</summary>
    public bool IsOver => _isOver;

    public float Volume
    {
        get => _goal;
        set => FadeTo(value, Softness);
    }

    /// <summary>In seconds from the start of the clip.</summary>
    public double Position
    {
        get => _frame / Clip.Rate;
        set => _frame = Math.Max(0, value * Clip.Rate);
    }

    internal Voice(SoundClip clip, float volume) => (Clip, _shown, _goal) = (clip, volume, volume);

    public void FadeTo(float volume, double seconds)
    {
        _goal = volume;
        _step = Math.Abs(volume - _shown) / (float)Math.Max(seconds, Softness) / Mixer.Rate;
    }

    /// <summary>Over that time, or as fast as it can without a click.</summary>
    public void Stop(double seconds = 0)
    {
        _isStopping = true;
        FadeTo(0, seconds);
    }

    /// <returns>Whether it goes on.</returns>
    internal bool AddTo(Span<float> stereo)
    {
        if (Paused) return !_isStopping || End();
        var samples = Clip.Samples;
        if (samples.IsEmpty) return Clip.Length > 0 && !_isStopping || End();

        var (channels, frames, speed) = (Clip.Channels, samples.Length / Clip.Channels, (double)Clip.Rate / Mixer.Rate);
        for (var i = 0; i < stereo.Length; i += 2)
        {
            if (_frame >= frames)
            {
                if (!Loops) return End();
                _frame %= frames;
            }
            if (_shown != _goal) _shown = _shown < _goal ? Math.Min(_goal, _shown + _step) : Math.Max(_goal, _shown - _step);
            else if (_isStopping) return End();

            var (at, part) = ((int)_frame, (float)(_frame - Math.Truncate(_frame)));
            // The last sample of a loop leads to its first.
            var next = at + 1 < frames ? at + 1 : Loops ? 0 : at;
            var loudness = Muted ? 0 : _shown / short.MaxValue;
            stereo[i] += (samples[at * channels] * (1 - part) + samples[next * channels] * part) * loudness;
            var right = channels - 1;
            stereo[i + 1] += (samples[at * channels + right] * (1 - part) + samples[next * channels + right] * part) * loudness;
            _frame += speed;
        }
        return true;
    }

    private bool End()
    {
        _isOver = true;
        return false;
    }
}
