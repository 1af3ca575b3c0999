using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Where a picture's pixels come from.</summary>
internal abstract class PictureSource : IDisposable
{
    /// <summary>Units, with all room around the picture.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>Whether a larger bitmap shows more.</summary>
    public virtual bool IsScalable => false;

    public abstract Bitmap Paint(float pixelsPerUnit);

    public virtual void Dispose() { }
}

/// <summary>Pixels that are there.</summary>
internal sealed class ImageSource(Bitmap bitmap) : PictureSource
{
    public override Vector2 Size => new Vector2(bitmap.Image.Width, bitmap.Image.Height) / bitmap.Scale;

    public override Bitmap Paint(float pixelsPerUnit) => bitmap;
}

/// <summary>A part of another picture; both share their pixels.</summary>
internal sealed class RegionSource(Picture whole, SKRect part) : PictureSource
{
    public override Vector2 Size => new(part.Width, part.Height);
    public override bool IsScalable => true;

    public override Bitmap Paint(float pixelsPerUnit)
    {
        var (image, scale) = whole.At(pixelsPerUnit);
        var corner = new SKPoint(whole.Bleed, whole.Bleed);
        var pixels = SKRectI.Round(new SKRect(
            (part.Left + corner.X) * scale, (part.Top + corner.Y) * scale, (part.Right + corner.X) * scale, (part.Bottom + corner.Y) * scale));
        return new(image.Subset(pixels), scale);
    }
}
