namespace Vantorial.Engine;

/// <summary>
/// Plays its clip, and one-shot sounds in addition. Volume, mute and pause apply to all of them. Deactivating the
/// object stops the clip, but not the one-shot sounds, so that the click of a button is heard even if the button
/// disappears.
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

    /// <summary>Whether all sounds are paused.</summary>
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

    /// <summary>Whether the clip starts when the component is enabled.</summary>
    [Set] public bool PlaysAtOnce { get; set; } = true;

    public bool IsPlaying => _voice is { IsOver: false, Paused: false };

    /// <summary>Whether the clip has ended or was stopped. False while paused.</summary>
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

    /// <summary>Plays the clip from the start.</summary>
    public void Play()
    {
        Stop();
        Paused = false;
        if (Clip is not null) _voice = Start(Clip, Volume, Loops);
    }

    public void Pause() => Paused = true;

    public void Resume() => Paused = false;

    /// <summary>Stops the clip, but not the one-shot sounds.</summary>
    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
    }

    /// <summary>Fades all sounds to a volume, in real time.</summary>
    public void FadeTo(float volume, double seconds)
    {
        Volume = volume;
        _voice?.FadeTo(volume, seconds);
        foreach (var (voice, factor) in _oneShots) voice.FadeTo(volume * factor, seconds);
    }

    /// <summary>Plays a sound in addition to those already playing.</summary>
    public void PlayOneShot(SoundClip clip, float volume = 1)
    {
        _oneShots.RemoveAll(static shot => shot.Voice.IsOver);
        _oneShots.Add((Start(clip, Volume * volume, loops: false), volume));
    }

    /// <summary>Like <see cref="PlayOneShot"/>, for calls by name from scene files and clips.</summary>
    public void PlaySound(SoundClip clip) => PlayOneShot(clip);

    protected override void OnEnabled()
    {
        if (PlaysAtOnce) Play();
    }

    protected override void OnDisabled() => Stop();

    private Voice Start(SoundClip clip, float volume, bool loops) => World.Service<Mixer>().Play(clip, volume, loops, Muted, Paused);
}
