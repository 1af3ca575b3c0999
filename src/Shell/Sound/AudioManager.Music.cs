using System.Collections;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>Plays background music: one track or a list of tracks, with fades between them.</summary>
public sealed partial class AudioManager
{
    public const string BACKGROUND_ENABLED_KEY = "BACKGROUND_MUSIC_ENABLED";
    public const string BACKGROUND_VOLUME_KEY = "BACKGROUND_MUSIC_VOLUME";
    public const float MUSIC_VOLUME_MIN = 0;
    public const float MUSIC_VOLUME_MAX = 1;

    private readonly List<AssetRequest<SoundClip>> _musicLoading = [];
    private SoundSource _bgAudioSource = null!;
    private Routine? _transitionBgTask;
    private string _startedMusicAssetId = "", _lastMusicAssetId = "";
    private bool _musicEnabled;
    private float _musicVolume;

    /// <summary>In seconds: the fade-out of the previous track and the fade-in of this one.</summary>
    public readonly record struct PlayAudioSetting(float FadeOutDuration, float FadeInDuration)
    {
        public static PlayAudioSetting DefaultFadeAudioSetting() => new(0.2f, 0.2f);
    }

    /// <summary>The track that plays or is about to. Empty for none.</summary>
    public string CurrentMusicAssetId { get; private set; } = "";

    /// <summary>The music of the current screen. Screens without a tab keep the music of the screen from which they were opened.</summary>
    public static string SceneMusicId =>
        SceneManager.Instance.NavigationStack.FindLast(static record => record.Model is { Music: not null } or { Tab: not TabBar.TabBarButton.None })
            ?.Model.Music is { } own && FindTrack(own) is not null ? own : ConfigManager.Data.Settings.GameBackgroundMusicId;

    /// <summary>Whether a track is still loading.</summary>
    public bool LoadingMusic => _musicLoading.Exists(static request => !request.Done);

    public bool TransitioningMusic => _transitionBgTask is { Ended: false };

    public bool MusicPaused { get; private set; }

    /// <summary>Switching the music off pauses it; switching it on resumes it.</summary>
    public bool MusicEnabled
    {
        get => _musicEnabled;
        set => (_musicEnabled, _bgAudioSource.Muted, _bgAudioSource.Paused) = (value, !value, !value);
    }

    public float MusicVolume
    {
        get => _musicVolume;
        set => _bgAudioSource.Volume = _musicVolume = Math.Clamp(value, MUSIC_VOLUME_MIN, MUSIC_VOLUME_MAX);
    }

    public void SaveMusicPreferences()
    {
        var settings = World.Service<StoredSettings>();
        settings.Set(BACKGROUND_VOLUME_KEY, MusicVolume);
        settings.Set(BACKGROUND_ENABLED_KEY, MusicEnabled ? 1 : 0);
        settings.Set(EFFECTS_VOLUME_KEY, EffectsVolume);
        settings.Set(EFFECTS_ENABLED_KEY, EffectsEnabled ? 1 : 0);
        settings.Save();
    }

    /// <summary>Also pauses sound effects.</summary>
    public void SetMusicPaused(bool paused)
    {
        if (MusicEnabled) MusicPaused = _bgAudioSource.Paused = _fxAudioSource.Paused = paused;
    }

    /// <summary>Plays the music of the current screen. If it follows after the track that plays now, that track may end first.</summary>
    /// <param name="fade">Whether the music also fades in after silence. It always fades after other music.</param>
    public void PlayNonBattleMusic(bool fade)
    {
        var id = SceneMusicId;
        if (TransitioningMusic && id == _lastMusicAssetId) return;
        PlayAudio(fade || _bgAudioSource.IsPlaying ? PlayAudioSetting.DefaultFadeAudioSetting() : default, id);
    }

    /// <summary>Plays the title music once, and then the general music.</summary>
    public void PlayTitleMusic() =>
        PlayAudioList([default, PlayAudioSetting.DefaultFadeAudioSetting()], [MusicTrack.Title, ConfigManager.Data.Settings.GameBackgroundMusicId]);

    /// <summary>Returns null for a track that can't be played, since the configuration lacks it, or since the game is older than the content.</summary>
    public static MusicAsset? FindTrack(string? musicAssetId) =>
        ConfigManager.Data.MusicAssets.GetValueOrDefault(musicAssetId ?? "") is { } track
        && (!string.IsNullOrEmpty(track.BundleId) || World.Current.Service<Assets>().Exists(track.AssetPath)) ? track : null;

    /// <summary>If the track already plays or can't be played, the music continues.</summary>
    public void PlayAudio(PlayAudioSetting setting, string? musicAssetId)
    {
        if (musicAssetId != CurrentMusicAssetId && FindTrack(musicAssetId) is { } track) PlayAudioList([setting], [track.MusicAssetId]);
    }

    /// <summary>Plays the tracks in order and repeats the last one.</summary>
    public void PlayAudioList(IReadOnlyList<PlayAudioSetting> settings, IReadOnlyList<string> musicAssetIds)
    {
        if (settings.Count != musicAssetIds.Count || settings.Count == 0) return;
        StopMusicTransition();
        _lastMusicAssetId = musicAssetIds[^1];
        _transitionBgTask = StartRoutine(Transition([.. settings.Zip(musicAssetIds)]));
    }

    private void SetupMusic(StoredSettings settings)
    {
        _bgAudioSource = new SceneObject("Music", _fxAudioSource.Object).Add(new SoundSource { PlaysAtOnce = false });
        _musicVolume = settings.GetFloat(BACKGROUND_VOLUME_KEY, MUSIC_VOLUME_MAX);
        MusicEnabled = settings.GetInt(BACKGROUND_ENABLED_KEY, 1) == 1;
    }

    private void StopMusicTransition()
    {
        _transitionBgTask?.Stop();
        foreach (var request in _musicLoading) request.Release(cachePromote: true);
        _musicLoading.Clear();
    }

    private IEnumerator Transition(List<(PlayAudioSetting Setting, string Id)> tracks)
    {
        tracks.RemoveAll(static track => FindTrack(track.Id) is null);
        if (tracks is [var first, ..] && first.Id == _startedMusicAssetId)
        {
            tracks.RemoveAt(0);
            CurrentMusicAssetId = first.Id;
            _bgAudioSource.Loops = tracks.Count == 0 || !MusicEnabled;
            // An earlier request may have started to fade it out.
            _bgAudioSource.FadeTo(MusicVolume, first.Setting.FadeInDuration);
        }
        foreach (var (_, id) in tracks)
        {
            var asset = ConfigManager.Data.MusicAssets[id];
            _musicLoading.Add(BundleManager.Instance.GetAsset<SoundClip>(asset.BundleId, asset.AssetPath, AssetType.Music));
        }
        for (var i = 0; i < tracks.Count; i++)
        {
            var (setting, id) = tracks[i];
            CurrentMusicAssetId = id;
            if (setting.FadeOutDuration > 0 && _bgAudioSource.IsPlaying)
            {
                _bgAudioSource.FadeTo(0, setting.FadeOutDuration);
                yield return Wait.Real(setting.FadeOutDuration);
            }
            _bgAudioSource.Stop();
            _startedMusicAssetId = "";
            while (!_musicLoading[i].Done) yield return null;
            _startedMusicAssetId = id;
            Begin(_musicLoading[i].Asset, setting, isLast: i == tracks.Count - 1);
            if (i == tracks.Count - 1 || !MusicEnabled || _bgAudioSource.Clip is not { } clip) continue;
            // The fade to the next track starts before the end of this one.
            var end = clip.Length - tracks[i + 1].Setting.FadeOutDuration;
            while (!_bgAudioSource.HasEnded && _bgAudioSource.Position < end) yield return null;
        }
    }

    private void Begin(SoundClip? clip, PlayAudioSetting setting, bool isLast)
    {
        _bgAudioSource.Clip = clip;
        _bgAudioSource.Loops = isLast || !MusicEnabled;
        _bgAudioSource.Volume = setting.FadeInDuration > 0 && MusicEnabled ? 0 : MusicVolume;
        _bgAudioSource.Play();
        if (!MusicEnabled || MusicPaused) _bgAudioSource.Paused = true;
        if (MusicEnabled && setting.FadeInDuration > 0) _bgAudioSource.FadeTo(MusicVolume, setting.FadeInDuration);
    }
}
