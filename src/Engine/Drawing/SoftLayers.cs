/*
 * Rounds blur radii to logarithmic steps, so that similar ones share one paint until disposal.
 */
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Caches paints that blur a layer.</summary>
internal sealed class SoftLayers : IDisposable
{
    private readonly Dictionary<int, SKPaint> _paints = [];

    /// <param name="spread">The blur radius in pixels.</param>
    public SKPaint Get(float spread, float opacity)
    {
        // Four steps per doubling: a spread of 10 gives step 13, which blurs by 9.51. The minimum
        // keeps the logarithm finite at 0.
        var step = (int)MathF.Round(4 * MathF.Log2(MathF.Max(spread, 0.1f)));
        if (!_paints.TryGetValue(step, out var paint))
        {
            var rounded = MathF.Pow(2, step / 4f);
            using var filter = SKImageFilter.CreateBlur(rounded, rounded);
            _paints[step] = paint = new SKPaint { ImageFilter = filter };
        }
        // The paint is shared, so draw with it before the next call for the same step changes its
        // opacity.
        paint.Color = SKColors.White.WithAlpha((byte)(opacity * 255 + 0.5f));
        return paint;
    }

    public void Dispose()
    {
        foreach (var paint in _paints.Values) paint.Dispose();
    }
}
