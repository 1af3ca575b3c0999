/*
 * Renders a text's runs once, thickened and blurred, into an image that holds only alpha, so that
 * `Draw` can tint it with any color. `IsValidFor` tells whether the image still serves a given
 * width and scale; if not, a new instance is needed.
 */
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>The blurred glow around a text, cached as an image.</summary>
internal sealed class TextGlow : IDisposable
{
    /// <summary>The extent of the glow, relative to its width.</summary>
    public const float Reach = 2;

    /// <summary>The glow is blurry, so it can be enlarged by this factor before it must be rendered again.</summary>
    private const float Stretch = 2;

    private const int LargestSide = 2048;

    private readonly SKImage _image;
    private readonly SKRect _box;
    private readonly float _width;
    /// <summary>
    /// The requested scale, not the limited one, so an image capped by `LargestSide` stays valid
    /// for the same request.
    /// </summary>
    private readonly float _scale;

    public TextGlow(TextPaint text, float width, float pixelsPerUnit)
    {
        (_width, _scale) = (width, pixelsPerUnit);
        foreach (var run in text.Runs) _box = _box.IsEmpty ? run.Blob.Bounds : SKRect.Union(_box, run.Blob.Bounds);
        _box.Inflate(width * Reach, width * Reach);
        // A box 1000 units wide at 4 pixels per unit would need 4000 pixels, so the scale drops to
        // 2.048.
        var scale = MathF.Min(pixelsPerUnit, LargestSide / MathF.Max(_box.Width, _box.Height));
        var (pixelsWide, pixelsHigh) = (Math.Max(1, (int)(_box.Width * scale)), Math.Max(1, (int)(_box.Height * scale)));
        using var surface = SKSurface.Create(new SKImageInfo(pixelsWide, pixelsHigh, SKColorType.Alpha8, SKAlphaType.Premul));
        // For a width of 8, sigma is 4 and the stroke adds 2 outside the letters, well within the
        // margin of 16.
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, width / 2);
        using var paint = new SKPaint { MaskFilter = blur, IsAntialias = true };
        (paint.Style, paint.StrokeWidth) = (SKPaintStyle.StrokeAndFill, width / 2);
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-_box.Left, -_box.Top);
        foreach (var run in text.Runs) surface.Canvas.DrawText(run.Blob, 0, 0, paint);
        _image = surface.Snapshot();
    }

    public bool IsValidFor(float width, float pixelsPerUnit) => width == _width && pixelsPerUnit <= _scale * Stretch;

    public void Draw(Painter painter, Color color) =>
        painter.Skia.DrawImage(_image, _box, new SKSamplingOptions(SKFilterMode.Linear), painter.Brush(color));

    public void Dispose() => _image.Dispose();
}
