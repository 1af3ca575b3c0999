using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Blurs its object and all descendants. The result is cached while nothing changes.</summary>
public sealed class Blur : DrawingScope
{
    /// <summary>In units; 0 for no blur.</summary>
    [Set] public float Radius { get; set; } = 4;

    /// <summary>The cached image, and its position on the target.</summary>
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
