using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>A part of another picture. Both share the same pixels.</summary>
internal sealed class RegionSource(Picture whole, Box part) : PictureSource
{
    private SKImage? _from;
    private SKImage? _cut;

    public override Vector2 Size => part.Size;
    public override bool IsScalable => whole.Source.IsScalable;

    public override Bitmap Paint(float pixelsPerUnit)
    {
        var (image, scale, _) = whole.At(pixelsPerUnit);
        if (_from == image) return new(_cut!, scale);
        var (left, top) = (whole.Bleed + part.Left, whole.Bleed + whole.Size.Y - part.Top);
        var pixels = SKRectI.Round(SKRect.Create(left * scale, top * scale, part.Width * scale, part.Height * scale));
        (_from, _cut) = (image, image.Subset(pixels) ?? throw new ArgumentException($"{part} lies outside of the picture, which measures {whole.Size}"));
        return new(_cut, scale);
    }
}
