using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Where a picture's pixels come from.</summary>
internal abstract class PictureSource : IDisposable
{
    /// <summary>Units, with all room around the picture.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>Whether it can be painted in any size. If not, it has its pixels at hand at any time.</summary>
    public abstract bool IsScalable { get; }

    public abstract Bitmap Paint(float pixelsPerUnit);

    public virtual void Dispose() { }
}

/// <summary>Pixels that are there.</summary>
internal sealed class ImageSource(Bitmap bitmap) : PictureSource
{
    public override Vector2 Size => new Vector2(bitmap.Image.Width, bitmap.Image.Height) / bitmap.Scale;
    public override bool IsScalable => false;
    public override Bitmap Paint(float pixelsPerUnit) => bitmap;
    public override void Dispose() => bitmap.Image.Dispose();
}

/// <summary>A part of another picture; both share their pixels.</summary>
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
