using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// A flat picture, measured in canvas units. It becomes a bitmap once, at the size at which it is first shown, and
/// again only if somebody wants it larger. All of it may be used on any thread.
/// </summary>
public sealed class Picture : IDisposable
{
    /// <summary>Larger sizes are made in these steps, so that something that grows is not painted anew in each frame.</summary>
    private const float Step = 1.41421356f;

    private readonly PictureSource _source;
    private readonly Lock _lock = new();
    private volatile Sized? _sized;

    /// <summary>Without the room around it.</summary>
    public Vector2 Size { get; }

    /// <summary>Ink and shadow reach so far beyond <see cref="Size"/>, on all sides.</summary>
    public float Bleed { get; }

    /// <summary>What keeps its size when the picture is stretched, measured from the edges of <see cref="Size"/>.</summary>
    public Insets Border { get; }

    public bool IsSliced => Border != default;

    internal Picture(PictureSource source, float bleed = 0, Insets border = default)
    {
        _source = source;
        Bleed = bleed;
        Border = border;
        Size = source.Size - new Vector2(2 * bleed);
    }

    /// <summary>A picture made at run time. It takes the image over.</summary>
    /// <param name="scale">Pixels for a unit.</param>
    public static Picture From(SKImage image, float scale = 1, Insets border = default) =>
        new(new ImageSource(new Bitmap(image, scale)), border: border);

    /// <summary>The picture with at least so many pixels for a unit, painted now if need be.</summary>
    public Bitmap At(float pixelsPerUnit)
    {
        var there = _sized;
        if (there is not null && there.Serves >= pixelsPerUnit) return there.Bitmap;
        lock (_lock)
        {
            if (_sized is { } meanwhile && meanwhile.Serves >= pixelsPerUnit) return meanwhile.Bitmap;
            var serves = MathF.Max(pixelsPerUnit, (_sized?.Serves ?? 0) * Step);
            _sized = new Sized(_source.Paint(serves), _source.IsScalable ? serves * 1.01f : float.MaxValue);
            return _sized.Bitmap;
        }
    }

    /// <summary>Paints it on a worker thread, so that <see cref="At"/> costs nothing later.</summary>
    public Task Prepare(float pixelsPerUnit) => Task.Run(() => At(pixelsPerUnit));

    /// <summary>A part of it as a picture of its own, in units from the upper left corner.</summary>
    public Picture Region(SKRect part) => new(new RegionSource(this, part));

    public void Dispose()
    {
        lock (_lock)
        {
            _sized?.Bitmap.Image.Dispose();
            _sized = null;
            _source.Dispose();
        }
    }

    private sealed record Sized(Bitmap Bitmap, float Serves);
}
