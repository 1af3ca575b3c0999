using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>A blurred picture in low resolution.</summary>
/// <param name="Room">The width of the additional space around the picture, in units.</param>
internal sealed record SoftBitmap(int Step, SKImage Image, float Room)
{
    /// <summary>The minimum blur radius in pixels. Below it, the low resolution would be visible.</summary>
    public const float Spread = 3;

    public static SoftBitmap Make(Bitmap sharp, Vector2 size, int step, float spread)
    {
        var scale = MathF.Min(sharp.Scale, Spread / spread);
        var room = 3 * spread;
        var info = new SKImageInfo((int)MathF.Ceiling((size.X + 2 * room) * scale), (int)MathF.Ceiling((size.Y + 2 * room) * scale),
            SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        using var filter = SKImageFilter.CreateBlur(spread * scale, spread * scale);
        using var paint = new SKPaint { ImageFilter = filter };
        surface.Canvas.Scale(info.Width / (size.X + 2 * room), info.Height / (size.Y + 2 * room));
        surface.Canvas.SaveLayer(paint);
        surface.Canvas.DrawImage(sharp.Image, SKRect.Create(room, room, size.X, size.Y), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        surface.Canvas.Restore();
        return new(step, surface.Snapshot(), room);
    }
}
