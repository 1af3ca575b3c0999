using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Keeps what its tree looks like for as long as nothing in there changes.</summary>
public abstract class CachingScope : DrawingScope
{
    /// <summary>The tree as it was last painted, and where it lies on the target.</summary>
    internal SKImage? Still { get; private set; }
    internal SKRect StillPlace { get; private set; }

    /// <summary>The fingerprint of the last frame, and for how many frames it has been the same.</summary>
    internal int Seen { get; private set; }
    internal int StillFrames { get; private set; }

    /// <returns>Whether the tree looks as it did in the last frame.</returns>
    internal bool Compare(int look)
    {
        StillFrames = look != 0 && look == Seen ? StillFrames + 1 : 0;
        Seen = look;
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
