using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Caches the rendered image of its tree while nothing in it changes.</summary>
public abstract class CachingScope : DrawingScope
{
    /// <summary>The cached image, and its position on the target.</summary>
    internal SKImage? Still { get; private set; }
    internal SKRect StillPlace { get; private set; }

    /// <summary>The fingerprint of the last frame, and the number of frames since it changed.</summary>
    internal int Seen { get; private set; }
    internal int StillFrames { get; private set; }

    /// <returns>Whether the tree looks the same as in the last frame.</returns>
    internal bool Compare(int fingerprint)
    {
        StillFrames = fingerprint != 0 && fingerprint == Seen ? StillFrames + 1 : 0;
        Seen = fingerprint;
        return StillFrames > 0;
    }

    internal void Keep(SKImage? still, SKRect place)
    {
        Still?.Dispose();
        (Still, StillPlace) = (still, place);
    }

    internal void Forget()
    {
        Keep(null, default);
        (Seen, StillFrames) = (0, 0);
    }

    protected override void OnDisabled() => Forget();
}
