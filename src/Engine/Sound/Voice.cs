namespace Vantorial.Engine;

/// <summary>A playing sound. The main thread controls it, the audio thread reads it.</summary>
public sealed class Voice
{
    /// <summary>The minimum duration of volume changes in seconds, to avoid clicks.</summary>
    private const double Softness = 0.005;

    private readonly Lock _lock;
    private readonly SampleStore _store;
    private readonly double _speed;

    private double _frame;
    /// <summary>The number of frames in earlier repetitions of the clip.</summary>
    private long _earlier;
    private float _volume, _goal, _step;
    /// <summary>The fade factor for pausing and muting: 0 for silent, 1 for audible.</summary>
    private float _presence;
    private bool _isStopping;

    public SoundClip Clip { get; }
    public bool Loops { get; set; }

    /// <summary>Whether the sound is paused at its current position.</summary>
    public bool Paused { get; set; }

    /// <summary>Whether the sound continues silently.</summary>
    public bool Muted { get; set; }

    /// <summary>Whether the sound has ended or was stopped.</summary>
    public bool IsOver { get; private set; }

    /// <summary>The target volume, if a fade is running.</summary>
    public float Volume
    {
        get => _goal;
        set => FadeTo(value, Softness);
    }

    /// <summary>In seconds from the start of the clip.</summary>
    public double Position
    {
        get { lock (_lock) return _frame / Clip.Rate; }
        set
        {
            lock (_lock)
            {
                var frame = Math.Clamp(value * Clip.Rate, 0, Clip.Frames);
                // Earlier samples may be gone, so they are taken from the next repetition.
                if (frame < _frame) _earlier += Clip.Frames;
                _frame = frame;
            }
        }
    }

    internal Voice(SoundClip clip, float volume, bool muted, bool paused, Lock mixing)
    {
        Clip = clip;
        _volume = volume;
        _goal = volume;
        Muted = muted;
        Paused = paused;
        _lock = mixing;
        _presence = muted || paused ? 0 : 1;
        _store = clip.Open();
        _speed = (double)clip.Rate / Mixer.Rate;
    }

    public void FadeTo(float volume, double seconds)
    {
        lock (_lock)
        {
            if (_isStopping) return;
            _goal = volume;
            _step = (float)(Math.Abs(volume - _volume) / (Math.Max(seconds, Softness) * Mixer.Rate));
        }
    }

    /// <summary>Fades out over the given time, or as fast as possible without a click.</summary>
    public void Stop(double seconds = 0)
    {
        lock (_lock)
        {
            FadeTo(0, seconds);
            _isStopping = true;
        }
    }

    /// <summary>Adds the next samples to the buffer. Must be called with the mixer's lock held.</summary>
    internal void AddTo(Span<float> stereo)
    {
        if (Paused && _presence == 0)
        {
            IsOver |= _isStopping;
            return;
        }
        var presence = Paused || Muted ? 0 : 1;
        _store.Advance(_earlier + (long)_frame);
        var (samples, channels, right) = (_store.Samples, Clip.Channels, Clip.Channels > 1 ? 1 : 0);
        var ready = _store.Ready;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            if (!Settle()) return;
            var frame = (long)_frame;
            var position = _earlier + frame;
            // The next samples are not decoded yet. Wait instead of skipping them.
            if (position >= ready) return;
            var part = (float)(_frame - frame);
            // In a loop, the last sample is interpolated with the first one.
            var hasNext = (frame + 1 < Clip.Frames || Loops) && position + 1 < ready;
            var loudness = _volume * _presence / short.MaxValue;
            var (here, next) = (IndexOf(position), IndexOf(hasNext ? position + 1 : position));
            stereo[i] += (samples[here] * (1 - part) + samples[next] * part) * loudness;
            stereo[i + 1] += (samples[here + right] * (1 - part) + samples[next + right] * part) * loudness;
            _frame += _speed;
            _volume = Approach(_volume, _goal, _step);
            _presence = Approach(_presence, presence, (float)(1 / (Softness * Mixer.Rate)));
        }

        int IndexOf(long position) => (int)(position % _store.Capacity) * channels;
    }

    /// <summary>Advances without producing samples. Must be called with the mixer's lock held.</summary>
    /// <param name="frames">The number of frames at the mixer's sample rate.</param>
    internal void Skip(double frames)
    {
        if (Paused)
        {
            IsOver |= _isStopping;
            return;
        }
        _frame += frames * _speed;
        _volume = Approach(_volume, _goal, _step * (float)frames);
        Settle();
    }

    /// <returns>Whether the voice is still playing. Its position is valid then.</returns>
    private bool Settle()
    {
        if (_frame >= Clip.Frames)
        {
            if (Loops && Clip.Frames > 0)
            {
                var rest = _frame % Clip.Frames;
                _earlier += (long)(_frame - rest);
                _frame = rest;
            }
            else IsOver = true;
        }
        IsOver |= _isStopping && _volume == _goal;
        return !IsOver;
    }

    private static float Approach(float from, float to, float step) => from < to ? Math.Min(to, from + step) : Math.Max(to, from - step);
}
