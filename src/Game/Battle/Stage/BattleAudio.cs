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
    private readonly Dictionary<SoundClip, double> _lastPlayed = [];
    private readonly Dictionary<BoardSoundEffects, AssetRequest<SoundClip>> _assetRequests = [];
    private bool _isSetup;

    /// <summary>Sounds of the matches of one move, each a step higher than the one before. Later matches repeat the last one.</summary>
    [Set] public SoundClip[] Matches { get; init; } = [];

    /// <summary>Plays when a combo begins.</summary>
    [Set] public SoundClip? Combo { get; init; }

    /// <summary>The sounds of hits by affinity.</summary>
    [Set] public HitSound[] Hits { get; init; } = [];

    /// <summary>Sounds that replace the configured ones. The first with each label is used.</summary>
    [Set] public EffectsOverride[] EffectsOverrides { get; init; } = [];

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
        if (_loadedSounds.TryGetValue(soundEffect, out var clip)) PlayOneShot(clip, delay, OverlapPrevention.GetValueOrDefault(soundEffect, DefaultOverlap));
    }

    /// <param name="before">The number of earlier matches in the same move.</param>
    public void PlayMatch(int before)
    {
        if (Matches.Length > 0) PlayOneShot(Matches[Math.Min(before, Matches.Length - 1)]);
    }

    public void PlayCombo()
    {
        if (Combo is not null) PlayOneShot(Combo);
    }

    /// <summary>Plays the sound of an attack that reaches its target.</summary>
    public void PlayHit(AffinityID affinity)
    {
        foreach (var hit in Hits)
            if (hit.Affinity == affinity) PlayOneShot(hit.AudioClip);
    }

    private void PlayOneShot(SoundClip clip, float delay = 0, double overlap = DefaultOverlap)
    {
        var now = Clock.RealTime;
        if (!_isSetup || (_lastPlayed.TryGetValue(clip, out var last) && now <= last + overlap)) return;
        _lastPlayed[clip] = now;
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

    [Owned]
    public sealed class HitSound
    {
        [Set] public required AffinityID Affinity { get; init; }
        [Set] public required SoundClip AudioClip { get; init; }
    }
}
