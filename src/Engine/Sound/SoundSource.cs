namespace Vantorial.Engine;

/// <summary>
/// Plays its clip, and one-shots over it; volume, mute and pause hold for all of them. With its object the clip falls
/// silent, while one-shots play to their end: the press of a button is heard though the button is gone.
/// </summary>
public sealed class SoundSource : Component
{
    private readonly List<(Voice Voice, float Factor)> _oneShots = [];
    private Voice? _voice;

    [Set]
    public SoundClip? Clip
    {
        get;
        set
        {
            if (field != value) Stop();
            field = value;
        }
    }

    [Set]
    public float Volume
    {
        get;
        set
        {
            field = value;
            if (_voice is not null) _voice.Volume = value;
            foreach (var (voice, factor) in _oneShots) voice.Volume = value * factor;
        }
    } = 1;

    [Set]
    public bool Loops
    {
        get;
        set
        {
            field = value;
            if (_voice is not null) _voice.Loops = value;
        }
    }

    [Set]
    public bool Muted
    {
        get;
        set
        {
            field = value;
            if (_voice is not null) _voice.Muted = value;
            foreach (var (voice, _) in _oneShots) voice.Muted = value;
        }
    }

    /// <summary>Holds everything where it is, until it is set back.</summary>
    public bool Paused
    {
        get;
        set
        {
            field = value;
            if (_voice is not null) _voice.Paused = value;
            foreach (var (voice, _) in _oneShots) voice.Paused = value;
        }
    }

    /// <summary>As soon as its object is active.</summary>
    [Set] public bool PlaysAtOnce { get; set; } = true;

    public bool IsPlaying => _voice is { IsOver: false, Paused: false };

    /// <summary>The clip has come to its end or was stopped; a paused one has not.</summary>
    public bool HasEnded => _voice is null or { IsOver: true };

    /// <summary>In seconds.</summary>
    public double Position
    {
        get => _voice?.Position ?? 0;
        set
        {
            if (_voice is not null) _voice.Position = value;
        }
    }

    /// <summary>From the start.</summary>
    public void Play()
    {
        Stop();
        Paused = false;
        if (Clip is not null) _voice = Start(Clip, Volume, Loops);
    }

    public void Pause() => Paused = true;

    public void Resume() => Paused = false;

    /// <summary>The clip alone.</summary>
    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
    }

    /// <summary>Everything, in real time.</summary>
    public void FadeTo(float volume, double seconds)
    {
        Volume = volume;
        _voice?.FadeTo(volume, seconds);
        foreach (var (voice, factor) in _oneShots) voice.FadeTo(volume * factor, seconds);
    }

    /// <summary>Over whatever plays already.</summary>
    public void PlayOneShot(SoundClip clip, float volume = 1)
    {
        _oneShots.RemoveAll(static shot => shot.Voice.IsOver);
        _oneShots.Add((Start(clip, Volume * volume, loops: false), volume));
    }

    /// <summary>The same for scene files and clips.</summary>
    public void PlaySound(SoundClip clip) => PlayOneShot(clip);

    protected override void OnEnabled()
    {
        if (PlaysAtOnce) Play();
    }

    protected override void OnDisabled() => Stop();

    private Voice Start(SoundClip clip, float volume, bool loops) => World.Service<Mixer>().Play(clip, volume, loops, Muted, Paused);
}
