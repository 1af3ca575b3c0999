using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// A flat picture, measured in canvas units. It becomes a bitmap once, at the size at which it is first shown, and
/// again only for sizes that are clearly different. All of it may be used on any thread.
/// </summary>
public sealed class Picture : IDisposable
{
    /// <summary>Nothing is kept with more pixels than this on a side.</summary>
    private const float MostPixels = 4096;

    /// <summary>So many sizes are made as asked for. After that, something seems to grow, and sizes go up in steps.</summary>
    private const int ExactSizes = 3;
    private const float Step = 1.41421356f;

    private readonly PictureSource _source;
    private readonly Lock _lock = new(), _softening = new();
    private volatile Bitmap[] _sizes = [];
    private volatile SoftBitmap[] _soft = [];
    private int _isGrowing;

    /// <summary>Without the room around it.</summary>
    public Vector2 Size { get; }

    /// <summary>Ink and shadow reach so far beyond <see cref="Size"/>, on all sides.</summary>
    public float Bleed { get; }

    /// <summary>What keeps its size when the picture is stretched, measured from the edges of <see cref="Size"/>.</summary>
    public Insets Border { get; }

    public bool IsSliced => Border != default;

    internal PictureSource Source => _source;

    internal Picture(PictureSource source, float bleed = 0, Insets border = default)
    {
        _source = source;
        Bleed = bleed;
        Border = border;
        Size = source.Size - new Vector2(2 * bleed);
    }

    /// <summary>A picture made at run time. It takes the image over.</summary>
    /// <param name="scale">Pixels for a unit.</param>
    public static Picture From(SKImage image, float scale = 1, Insets border = default) => new(new ImageSource(new(image, scale)), border: border);

    /// <summary>A drawing in SVG, painted in whatever size it is shown.</summary>
    public static Picture FromSvg(string drawing, PictureCache? cache = null) => new(new SvgSource(drawing, cache ?? new PictureCache(null)));

    /// <summary>A part of it as a picture of its own.</summary>
    /// <param name="part">In units, from the lower left corner.</param>
    public Picture Region(Box part) => new(new RegionSource(this, part));

    /// <summary>The picture with at least so many pixels for a unit, painted now if need be.</summary>
    public Bitmap At(float pixelsPerUnit)
    {
        if (!_source.IsScalable) return _source.Paint(pixelsPerUnit);
        pixelsPerUnit = Limit(pixelsPerUnit);
        if (TryFind(pixelsPerUnit, out var found)) return found;
        lock (_lock)
        {
            if (TryFind(pixelsPerUnit, out found)) return found;
            if (_sizes.Length >= ExactSizes) pixelsPerUnit = MathF.Pow(Step, MathF.Ceiling(MathF.Log(pixelsPerUnit, Step)));
            found = _source.Paint(pixelsPerUnit);
            _sizes = [.. _sizes.Append(found).OrderBy(size => size.Scale)];
            return found;
        }
    }

    /// <summary>The same for a view that moves: once there is any bitmap, it serves until a worker has painted the right one.</summary>
    internal Bitmap Soon(float pixelsPerUnit)
    {
        if (!_source.IsScalable || _sizes is not [.., var largest]) return At(pixelsPerUnit);
        if (TryFind(Limit(pixelsPerUnit), out var found)) return found;
        if (Interlocked.Exchange(ref _isGrowing, 1) == 0) Grow(pixelsPerUnit);
        return found.Image is null ? largest : found;
    }

    /// <summary>Paints it on a worker thread, so that the first frame that shows it does not wait.</summary>
    public Task Prepare(float pixelsPerUnit) => Task.Run(() => At(pixelsPerUnit));

    /// <summary>The picture out of focus, with the room around it that it then needs, in units.</summary>
    /// <param name="spread">In units.</param>
    internal (SKImage Image, float Room) Soft(float spread, float pixelsPerUnit)
    {
        // In steps of a quarter, which nobody sees, so that a focus can be pulled.
        var step = (int)MathF.Round(MathF.Log(spread, 1.25f));
        foreach (var known in _soft)
            if (known.Step == step) return (known.Image, known.Room);
        lock (_softening)
        {
            // Few pixels are enough, so that nearly always one of the bitmaps will do.
            spread = MathF.Pow(1.25f, step);
            TryFind(MathF.Min(Limit(pixelsPerUnit), SoftBitmap.Spread / spread), out var sharp);
            var made = SoftBitmap.Make(sharp.Image is null ? At(pixelsPerUnit) : sharp, _source.Size, step, spread);
            _soft = [.. _soft, made];
            return (made.Image, made.Room);
        }
    }

    public void Dispose()
    {
        lock (_softening)
        lock (_lock)
        {
            foreach (var size in _sizes) size.Image.Dispose();
            foreach (var soft in _soft) soft.Image.Dispose();
            (_sizes, _soft) = ([], []);
            _source.Dispose();
        }
    }

    private void Grow(float pixelsPerUnit) => Task.Run(() =>
    {
        try { At(pixelsPerUnit); }
        finally { _isGrowing = 0; }
    });

    private float Limit(float pixelsPerUnit) => MathF.Min(pixelsPerUnit, MostPixels / MathF.Max(_source.Size.X, _source.Size.Y));

    /// <summary>The smallest that is large enough, unless it is so large that it would flicker when shrunk.</summary>
    private bool TryFind(float pixelsPerUnit, out Bitmap found)
    {
        foreach (var size in _sizes)
        {
            if (size.Scale < pixelsPerUnit * 0.99f) continue;
            found = size;
            return size.Scale <= pixelsPerUnit * 2.1f;
        }
        found = default;
        return false;
    }
}
