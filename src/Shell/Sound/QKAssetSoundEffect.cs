using Vantorial.Engine;

namespace QV;

/// <summary>Plays a sound when its object is enabled, or on request.</summary>
public sealed class QKAssetSoundEffect : Component
{
    private bool _started;

    [Set] public SoundClip? AudioClip { get; set; }
    [Set] public bool PlayOnEnable { get; set; }

    /// <summary>In seconds.</summary>
    [Set] public float Delay { get; set; }

    /// <summary>Seconds during which the same clip isn't played again by any component.</summary>
    [Set] public float Solo { get; set; } = 0.25f;

    public void Play(bool overrideDelay = false, float newDelay = 0) =>
        AudioManager.Instance.PlayOneShot(AudioClip, overrideDelay ? newDelay : Delay, Solo);

    public void PlayImmediate() => Play(overrideDelay: true);

    protected override void OnEnabled()
    {
        if (_started && PlayOnEnable) Play();
    }

    /// <summary>
    /// Deferred on the first time, so that the code that creates the object can still set the sound.
    /// </summary>
    protected override void OnFirstFrame()
    {
        _started = true;
        if (PlayOnEnable) Play();
    }
}
