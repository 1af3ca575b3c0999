using Vantorial.Engine;

namespace QV;

/// <summary>A sound that belongs to an object: heard whenever the object shows up, or when somebody asks for it.</summary>
public sealed class QKAssetSoundEffect : Component
{
    private bool _started;

    [Set] public SoundClip? AudioClip { get; set; }
    [Set] public bool PlayOnEnable { get; set; }

    /// <summary>In seconds.</summary>
    [Set] public float Delay { get; set; }

    /// <summary>Seconds in which the same clip is not heard again, whoever plays it.</summary>
    [Set] public float Solo { get; set; } = 0.25f;

    public void Play(bool overrideDelay = false, float newDelay = 0) =>
        AudioManager.Instance.PlayOneShot(AudioClip, overrideDelay ? newDelay : Delay, Solo);

    public void PlayImmediate() => Play(overrideDelay: true);

    protected override void OnEnabled()
    {
        if (_started && PlayOnEnable) Play();
    }

    /// <summary>The first time is late on purpose: who makes the object may still choose the sound.</summary>
    protected override void OnFirstFrame()
    {
        _started = true;
        if (PlayOnEnable) Play();
    }
}
