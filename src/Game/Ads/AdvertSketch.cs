using Vantorial.Engine;

namespace QV;

/// <summary>A small stage with two figures, and the paper with their words.</summary>
public sealed class AdvertSketch : Component
{
    private const float FadeSeconds = 0.2f;

    /// <summary>The seconds at which the lines appear.</summary>
    private static readonly float[] Cues = [1, 4, 8];

    private int _shown;

    [Set] public required Figure Left { get; init; }
    [Set] public required Figure Right { get; init; }
    [Set] public required SoundClip StrikeSound { get; init; }
    [Set] public required SoundClip HitSound { get; init; }

    /// <summary>The last one names the place.</summary>
    [Set] public required List<Label> Lines { get; init; }

    protected override void OnCreated()
    {
        foreach (var line in Lines) line.Color = line.Color.WithAlpha(0);
    }

    /// <summary>Shows the lines that are due, and lets the figures act them.</summary>
    /// <returns>Whether the punch line has just begun.</returns>
    public bool Play(float seconds)
    {
        if (_shown >= Lines.Count || seconds < Cues[_shown]) return false;
        var isPunchLine = _shown == 1;
        Lines[_shown].FadeTo(1, FadeSeconds, unscaled: true);
        (_shown % 2 == 0 ? Left : Right).PlayOnce(isPunchLine ? "Hit" : "Attack");
        AudioManager.Instance.PlayOneShot(isPunchLine ? HitSound : StrikeSound);
        _shown++;
        return isPunchLine;
    }
}
