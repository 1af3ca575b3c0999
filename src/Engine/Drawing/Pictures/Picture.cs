using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// A picture, measured in canvas units. It is rendered at the size at which it is first shown, and again only if a
/// clearly different size is needed. Thread-safe.
/// </summary>
public sealed class Picture : IDisposable
{
    /// <summary>The maximum width and height of a bitmap in pixels.</summary>
    private const float MostPixels = 4096;

    /// <summary>
    /// The maximum for pictures that are enlarged, such as rays that fill the screen. These may be soft. A picture counts as enlarged if it
    /// needs more pixels per unit than the finest displays have.
    /// </summary>
    private const float MostEnlargedPixels = 1024, FinestDisplay = 4;

    /// <summary>
    /// The number of bitmaps that are rendered in the exact size. Later ones use fixed steps, since the picture is
    /// probably being animated.
    /// </summary>
    private const int ExactSizes = 3;
    private const float Step = 1.41421356f;

    /// <summary>The highest enlargement at which pictures that are wider than the page stay sharp.</summary>
    private const float MostBackdropStretch = 1.3f;

    private readonly PictureSource _source;
    private readonly Lock _lock = new(), _softening = new();
    private volatile Bitmap[] _sizes = [];
    private volatile SoftBitmap[] _soft = [];
    private int _isGrowing;

    /// <summary>Without the space for outlines and shadows.</summary>
    public Vector2 Size { get; }

    /// <summary>The width of the space for outlines and shadows around <see cref="Size"/>.</summary>
    public float Bleed { get; }

    /// <summary>The borders that keep their size when the picture is stretched, measured from the edges of <see cref="Size"/>.</summary>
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

    /// <summary>Creates a picture from an image, and takes ownership of the image.</summary>
    /// <param name="scale">Pixels per unit.</param>
    public static Picture From(SKImage image, float scale = 1, Insets border = default) => new(new ImageSource(new(image, scale)), border: border);

    /// <summary>Creates a picture from an SVG text.</summary>
    public static Picture FromSvg(string drawing, PictureCache? cache = null) => new(new SvgSource(drawing, cache ?? new PictureCache(null), "text"));

    /// <summary>Returns a part of the picture as a separate picture.</summary>
    /// <param name="part">In units, from the lower left corner.</param>
    public Picture Region(Box part) => new(new RegionSource(this, part));

    /// <summary>Returns a bitmap with at least that resolution. Renders it first if necessary.</summary>
    public Bitmap At(float pixelsPerUnit)
    {
        if (!_source.IsScalable) return _source.Paint(pixelsPerUnit);
        pixelsPerUnit = Limit(pixelsPerUnit);
        if (TryFind(pixelsPerUnit, out var found)) return found;
        lock (_lock)
        {
            if (TryFind(pixelsPerUnit, out found)) return found;
            if (_sizes.Length >= ExactSizes) pixelsPerUnit = Limit(MathF.Pow(Step, MathF.Ceiling(MathF.Log(pixelsPerUnit, Step))));
            found = _source.Paint(pixelsPerUnit);
            _sizes = [.. _sizes.Append(found).OrderBy(size => size.Scale)];
            return found;
        }
    }

    /// <summary>
    /// Like <see cref="At"/>, but never renders on this thread: it returns the bitmap that there is, and renders the right size on
    /// a worker thread.
    /// </summary>
    /// <returns>A bitmap without an image if there is none yet.</returns>
    internal Bitmap GetWithoutWaiting(float pixelsPerUnit)
    {
        if (!_source.IsScalable) return _source.Paint(pixelsPerUnit);
        if (TryFind(Limit(pixelsPerUnit), out var found) || (_sizes.Length == 0 && TryLoad(pixelsPerUnit, out found))) return found;
        if (found.Image is null && _sizes is [.., var largest]) found = largest;
        if (Interlocked.Exchange(ref _isGrowing, 1) == 0) Grow(pixelsPerUnit);
        return found;
    }

    /// <summary>Returns the enlargement for which to render the picture. Enlarged backdrops may be soft, since they need most of the memory.</summary>
    /// <param name="stretch">The size at which the picture is shown, in relation to its own.</param>
    public float LimitStretch(float stretch) => Size.X > Screen.CanvasWidth ? MathF.Min(stretch, MostBackdropStretch) : stretch;

    /// <summary>Whether <see cref="At"/> returns immediately.</summary>
    internal bool IsRendered(float pixelsPerUnit) => !_source.IsScalable || TryFind(Limit(pixelsPerUnit), out _);

    /// <summary>Renders the picture on a worker thread, so that the first frame that shows it doesn't have to wait.</summary>
    public Task Prepare(float pixelsPerUnit) => Task.Run(() => At(pixelsPerUnit));

    /// <summary>Returns a blurred version, with the width of the additional space around it in units.</summary>
    /// <param name="spread">The blur radius in units.</param>
    internal (SKImage Image, float Room) Soft(float spread, float pixelsPerUnit)
    {
        // Round the radius to steps of 25 %, which are not noticeable, so that few versions are needed while the focus
        // changes.
        var step = (int)MathF.Round(MathF.Log(spread, 1.25f));
        foreach (var cached in _soft)
            if (cached.Step == step) return (cached.Image, cached.Room);
        lock (_softening)
        {
            // A low resolution is enough, so an existing bitmap can nearly always be used.
            spread = MathF.Pow(1.25f, step);
            TryFind(MathF.Min(Limit(pixelsPerUnit), SoftBitmap.Spread / spread), out var sharp);
            var created = SoftBitmap.Make(sharp.Image is null ? At(pixelsPerUnit) : sharp, _source.Size, step, spread);
            _soft = [.. _soft, created];
            return (created.Image, created.Room);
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

    /// <summary>Takes the first bitmap from a cache, unless a worker is already rendering it.</summary>
    private bool TryLoad(float pixelsPerUnit, out Bitmap found)
    {
        found = default;
        if (_isGrowing != 0 || !_lock.TryEnter()) return false;
        try
        {
            if (_sizes.Length > 0 || !_source.TryLoad(Limit(pixelsPerUnit), out found)) return false;
            _sizes = [found];
            return true;
        }
        finally { _lock.Exit(); }
    }

    private void Grow(float pixelsPerUnit) => Task.Run(() =>
    {
        At(pixelsPerUnit);
        // After an error, each frame would only repeat it.
        _isGrowing = 0;
    });

    private float Limit(float pixelsPerUnit)
    {
        var longer = MathF.Max(_source.Size.X, _source.Size.Y);
        return MathF.Min(pixelsPerUnit, MathF.Min(MostPixels / longer, MathF.Max(FinestDisplay, MostEnlargedPixels / longer)));
    }

    /// <summary>
    /// Finds the smallest bitmap that is large enough. Bitmaps over twice the size are rejected, since they would
    /// flicker when scaled down.
    /// </summary>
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
