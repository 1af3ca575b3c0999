using Vantorial.Engine;

namespace QV;

/// <summary>
/// The older version of <see cref="QKAssetSoundEffect"/>: plays once and doesn't suppress repeated clips.
/// </summary>
public sealed class QKSoundEffect : Component
{
    private bool _isAwake;

    [Set] public SoundClip? AudioClip { get; set; }
    [Set] public bool PlayOnAwake { get; set; }

    /// <summary>In seconds.</summary>
    [Set] public float Delay { get; set; }

    public void Play(bool overrideDelay = false, float newDelay = 0) =>
        AudioManager.Instance.PlayOneShot(AudioClip, overrideDelay ? newDelay : Delay);

    protected override void OnCreated() => World.Log.Warning($"{Name}:This component is deprecated. Use QKAssetSoundEffect instead.");

    protected override void OnEnabled()
    {
        if (PlayOnAwake && !_isAwake) Play();
        _isAwake = true;
    }
}
