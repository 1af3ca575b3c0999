using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Plays sounds and music at the volume that the player has chosen.</summary>
public sealed partial class AudioManager : Singleton<AudioManager>
{
    public const string EFFECTS_ENABLED_KEY = "EFFECTS_ENABLED";
    public const string EFFECTS_VOLUME_KEY = "EFFECTS_VOLUME";
    public const float EFFECTS_VOLUME_MIN = 0;
    public const float EFFECTS_VOLUME_MAX = 0.8f;

    private readonly HashSet<SoundClip> _soloTimeouts = [];
    private SoundSource _fxAudioSource = null!;
    private float _effectsVolume;

    public bool EffectsEnabled { get => !_fxAudioSource.Muted; set => _fxAudioSource.Muted = !value; }

    public float EffectsVolume { get => _effectsVolume; set => _effectsVolume = Math.Clamp(value, EFFECTS_VOLUME_MIN, EFFECTS_VOLUME_MAX); }

    /// <param name="delay">Seconds of real time.</param>
    /// <param name="solo">Seconds during which the same clip isn't played again, so that simultaneous events make
    /// only one sound.</param>
    public void PlayOneShot(SoundClip? audioClip, float delay = 0, float solo = 0)
    {
        if (audioClip is null) World.Log.Warning("Trying to play null sound audio clip");
        else StartRoutine(Play(audioClip, delay, solo));
    }

    /// <summary>Prevents a button and the window that it closes from both making a sound.</summary>
    public void PlayInterface(InterfaceSound sound)
    {
        const float Solo = 0.15f;
        var name = sound == InterfaceSound.PressBig ? "press_big" : sound.ToString().ToLowerInvariant();
        PlayOneShot(World.Service<Assets>().Get<SoundClip>($"sounds/ui/{name}"), solo: Solo);
    }

    protected override void OnCreated()
    {
        var settings = World.Service<StoredSettings>();
        _fxAudioSource = new SceneObject("AudioSources", Object).Add<SoundSource>();
        EffectsEnabled = settings.GetInt(EFFECTS_ENABLED_KEY, 1) == 1;
        _effectsVolume = settings.GetFloat(EFFECTS_VOLUME_KEY, EFFECTS_VOLUME_MAX);
        SetupMusic(settings);
        World.Screen.MinimizedChanged += PauseAll;
    }

    protected override void OnDestroyed() => World.Screen.MinimizedChanged -= PauseAll;

    private void PauseAll(bool paused)
    {
        SetMusicPaused(paused);
        // With the music off, that pauses no sounds.
        _fxAudioSource.Paused = paused;
    }

    private IEnumerator Play(SoundClip clip, float delay, float solo)
    {
        if (delay > 0) yield return Wait.Real(delay);
        // Sounds that are requested during a pause would all be heard together after it.
        if (_fxAudioSource.Paused || (solo > 0 && !_soloTimeouts.Add(clip))) yield break;
        _fxAudioSource.PlayOneShot(clip, EffectsVolume);
        if (solo <= 0) yield break;
        yield return Wait.Real(solo);
        _soloTimeouts.Remove(clip);
    }
}
