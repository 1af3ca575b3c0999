using System.Collections;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// Plays the short sounds of a battle. A sound that was played a moment ago is not played again, so many gems or enemies
/// at once make one sound.
/// </summary>
public sealed class BattleAudio : Component
{
    /// <summary>Seconds of real time in which a sound is not repeated.</summary>
    private const double DefaultOverlap = 0.1;

    private static readonly Dictionary<BoardSoundEffects, double> OverlapPrevention = new()
    {
        [BoardSoundEffects.CardDissolve] = 1,
        [BoardSoundEffects.CardFlying] = 0.5,
    };

    private readonly Dictionary<BoardSoundEffects, SoundClip> _loadedSounds = [];
    private readonly Dictionary<BoardSoundEffects, double> _lastPlayed = [];
    private readonly Dictionary<BoardSoundEffects, AssetRequest<SoundClip>> _assetRequests = [];
    private bool _isSetup;

    /// <summary>Sounds that replace the configured ones. The first with each label is used.</summary>
    [Set] public IReadOnlyList<EffectsOverride> EffectsOverrides { get; init; } = [];

    /// <summary>The player of the battle in this world, or null.</summary>
    public static BattleAudio? Instance => World.Current.Service<CurrentAudio>().Audio.Live();

    /// <summary>Plays the sound if the battle has an audio player.</summary>
    public static void Play(BoardSoundEffects soundEffect, float delay = 0) => Instance.Live()?.PlayOneShot(soundEffect, delay);

    /// <summary>Loads all sounds. None are played before it has ended.</summary>
    public IEnumerator Setup()
    {
        if (_isSetup) yield break;
        foreach (var replaced in EffectsOverrides) _loadedSounds.TryAdd(replaced.Label, replaced.AudioClip);
        foreach (var effect in Enum.GetValues<BoardSoundEffects>())
        {
            if (_loadedSounds.ContainsKey(effect) || _assetRequests.ContainsKey(effect)) continue;
            if (ConfigManager.Data.SoundAssets.GetValueOrDefault($"{effect}") is { } asset)
                _assetRequests[effect] = BundleManager.Instance.GetAsset<SoundClip>(asset.BundleId, asset.AssetPath, AssetType.Sound);
            else World.Log.Error($"the configuration has no sound {effect}");
        }
        foreach (var (effect, request) in _assetRequests)
        {
            while (!request.Done) yield return null;
            if (request.Asset is { } clip) _loadedSounds[effect] = clip;
        }
        _isSetup = true;
    }

    /// <param name="delay">Seconds of real time.</param>
    public void PlayOneShot(BoardSoundEffects soundEffect, float delay = 0)
    {
        if (!_isSetup || !_loadedSounds.TryGetValue(soundEffect, out var clip)) return;
        var now = Clock.RealTime;
        if (_lastPlayed.TryGetValue(soundEffect, out var last) && now <= last + OverlapPrevention.GetValueOrDefault(soundEffect, DefaultOverlap)) return;
        _lastPlayed[soundEffect] = now;
        AudioManager.Instance.PlayOneShot(clip, delay);
    }

    protected override void OnCreated() => World.Service<CurrentAudio>().Audio = this;

    protected override void OnDestroyed()
    {
        foreach (var request in _assetRequests.Values) request.Release(cachePromote: true);
        _assetRequests.Clear();
    }

    private sealed class CurrentAudio
    {
        public BattleAudio? Audio { get; set; }
    }

    [Owned]
    public sealed class EffectsOverride
    {
        [Set] public required BoardSoundEffects Label { get; init; }
        [Set] public required SoundClip AudioClip { get; init; }
    }
}
