using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Shows its object and everything below it out of focus. While nothing in there moves, it costs one picture.</summary>
public sealed class Blur : DrawingScope
{
    /// <summary>In units; 0 is sharp.</summary>
    [Set] public float Radius { get; set; } = 4;

    /// <summary>The blurred tree as it was last painted, and where it lies on the target.</summary>
    internal SKImage? Still { get; private set; }
    internal SKRect StillPlace { get; private set; }
    internal int Seen { get; set; }

    internal void Keep(SKImage? still, SKRect place)
    {
        Still?.Dispose();
        (Still, StillPlace) = (still, place);
    }

    protected override void OnDisabled() => Keep(null, default);
}
