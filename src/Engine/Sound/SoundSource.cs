namespace Vantorial.Engine;

/// <summary>Plays a clip, and others over it. It falls silent with its object.</summary>
public sealed class SoundSource : Component
{
    private Voice? _voice;

    [Set] public SoundClip? Clip { get; set; }

    [Set]
    public float Volume
    {
        get;
        set
        {
            field = value;
            if (_voice is not null) _voice.Volume = value;
        }
    } = 1;

    [Set] public bool Loops { get; set; }
    [Set] public bool PlaysAtOnce { get; set; } = true;

    [Set]
    public bool Muted
    {
        get;
        set
        {
            field = value;
            if (_voice is not null) _voice.Muted = value;
        }
    }

    public bool IsPlaying => _voice is { IsOver: false, Paused: false };

    /// <summary>In seconds.</summary>
    public double Position
    {
        get => _voice?.Position ?? 0;
        set
        {
            if (_voice is not null) _voice.Position = value;
        }
    }

    /// <summary>From the start, or on from where it was paused.</summary>
    public void Play()
    {
        if (_voice is { IsOver: false, Paused: true })
        {
            _voice.Paused = false;
            return;
        }
        Stop();
        if (Clip is null) return;
        _voice = World.Service<Mixer>().Play(Clip, Volume, Loops);
        _voice.Muted = Muted;
    }

    public void Pause()
    {
        if (_voice is not null) _voice.Paused = true;
    }

    public void Stop() => _voice?.Stop();

    public void FadeTo(float volume, double seconds)
    {
        Volume = volume;
        _voice?.FadeTo(volume, seconds);
    }

    /// <summary>Over whatever plays already, and not stopped with it.</summary>
    public void PlayOneShot(SoundClip clip, float volume = 1)
    {
        if (!Muted) World.Service<Mixer>().Play(clip, volume * Volume);
    }

    /// <summary>The same by name, for scene files and clips.</summary>
    public void PlaySound(string path) => PlayOneShot(World.Service<Assets>().Get<SoundClip>(path));

    protected override void OnEnabled()
    {
        if (PlaysAtOnce) Play();
    }

    protected override void OnDisabled() => Stop();
}
