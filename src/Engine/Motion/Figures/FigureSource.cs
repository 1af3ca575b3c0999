/*
 * Cuts the named top groups out of an SVG drawing, records each as its own picture and packs them
 * into one atlas. The constructor fixes the layout: it gets the bounds through the cache, with
 * MeasureParts to compute them, and Arrange turns them into corners and a total size. BoundsOf and
 * RegionOf answer from that layout alone, while Paint and TryLoad fetch pixels through the cache
 * by key and pixel size. The arrays of pictures, bounds and corners share one index, the position
 * in the list of part names.
 */
using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Vantorial.Engine;

/// <summary>Renders the parts of a figure's SVG file side by side into a texture atlas, so that they can be drawn separately.</summary>
internal sealed class FigureSource : PictureSource
{
    /// <summary>The padding around each part in units, so that neighbours don't bleed into parts that are scaled down.</summary>
    private const float Gap = 3;

    private static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    private readonly PictureCache _cache;
    private readonly string _key;
    /// <summary>
    /// Filled on first use by measuring or painting, so the drawing isn't parsed while the cache
    /// can supply what is asked for.
    /// </summary>
    private readonly Lazy<SKPicture[]> _parts;

    // The bounds of each part in the rest pose, and its corner in the atlas; in units, Y down.
    private readonly SKRect[] _bounds;
    private readonly SKPoint[] _corners;

    public override Vector2 Size { get; }
    public override bool IsScalable => true;

    public FigureSource(string svg, IReadOnlyList<string> parts, PictureCache cache)
    {
        _cache = cache;
        // The part names belong to the key, in their order, because bounds and atlas places are
        // stored by index. The same drawing with reordered parts needs another entry.
        _key = PictureCache.KeyOf(string.Join(' ', parts), "\n", svg);
        _parts = new(() => ReadParts(svg, parts));
        // An SKRect is four floats in a row, so the cached numbers become one rectangle per part.
        // MeasureParts writes them with the reverse cast, and both must keep the same layout.
        _bounds = MemoryMarshal.Cast<float, SKRect>(cache.GetNumbers(_key, parts.Count * 4, MeasureParts)).ToArray();
        (_corners, Size) = Arrange(_bounds);
    }

    /// <summary>Returns the bounds of a part in the rest pose, Y up.</summary>
    public Box BoundsOf(int part)
    {
        var bounds = _bounds[part];
        // Negating Y turns the lower edge into the start of the box. A part from Top -120 to
        // Bottom -20 gives a box that starts at 20 with height 100.
        return new(bounds.Left, -bounds.Bottom, bounds.Width, bounds.Height);
    }

    /// <summary>Returns the area of a part in the atlas, from 0 to 1, Y up.</summary>
    public Box RegionOf(int part) => new(
        _corners[part].X / Size.X, 1 - (_corners[part].Y + _bounds[part].Height) / Size.Y, _bounds[part].Width / Size.X, _bounds[part].Height / Size.Y);

    public override Bitmap Paint(float pixelsPerUnit)
    {
        var size = InfoAt(pixelsPerUnit);
        return new Bitmap(_cache.Get(_key, size, () => Paint(size)), pixelsPerUnit, HasClearEdges: true);
    }

    /// <summary>
    /// Only looks in the cache and never paints. On a miss it returns false and leaves the bitmap
    /// at its default.
    /// </summary>
    public override bool TryLoad(float pixelsPerUnit, out Bitmap bitmap)
    {
        var cached = _cache.TryGet(_key, InfoAt(pixelsPerUnit));
        bitmap = cached is null ? default : new(cached, pixelsPerUnit, HasClearEdges: true);
        return cached is not null;
    }

    /// <summary>
    /// Both lookups in the cache use this size, so they must round alike. A width of 100.3 units at
    /// 2 pixels per unit becomes 201 pixels.
    /// </summary>
    private SKImageInfo InfoAt(float pixelsPerUnit) =>
        new((int)MathF.Ceiling(Size.X * pixelsPerUnit), (int)MathF.Ceiling(Size.Y * pixelsPerUnit), SKColorType.Rgba8888, SKAlphaType.Premul);

    public override void Dispose()
    {
        // Reading Value would parse and record the whole drawing just to dispose it.
        if (!_parts.IsValueCreated) return;
        foreach (var part in _parts.Value) part.Dispose();
    }

    private SKImage Paint(SKImageInfo size)
    {
        using var surface = SKSurface.Create(size);
        var canvas = surface.Canvas;
        // The scale comes from the rounded pixel size, not from pixelsPerUnit, so that the atlas
        // fills the image exactly and the fractions of RegionOf fit.
        canvas.Scale(size.Width / Size.X, size.Height / Size.Y);
        for (var i = 0; i < _bounds.Length; i++)
        {
            canvas.Save();
            // Moves the part's top left corner to its place in the atlas. The clip comes after it
            // because the bounds are in the part's own coordinates; it keeps the part out of its
            // neighbours' areas.
            canvas.Translate(_corners[i] - _bounds[i].Location);
            canvas.ClipRect(_bounds[i]);
            canvas.DrawPicture(_parts.Value[i]);
            canvas.Restore();
        }
        return surface.Snapshot();
    }

    private float[] MeasureParts()
    {
        var bounds = new SKRect[_parts.Value.Length];
        // The pictures already exist here, since the line above read Value. Each pass writes only
        // its own slot, so no lock is needed.
        Parallel.For(0, bounds.Length, i => bounds[i] = Measure(_parts.Value[i]));
        return MemoryMarshal.Cast<SKRect, float>(bounds).ToArray();
    }

    private static SKPicture[] ReadParts(string svg, IReadOnlyList<string> names)
    {
        var root = SvgReader.Parse(svg);
        var view = GrownView(root);
        var definitions = WithId(root.Elements(Svg + "defs").Elements());
        var groups = WithId(root.Elements(Svg + "g"));
        if (names.FirstOrDefault(name => !groups.ContainsKey(name)) is { } missing) throw new FormatException($"the picture has no top group \"{missing}\"");
        // Parts keep the style sheets, and what the whole drawing passes on, such as its fill.
        XAttribute[] common = [.. root.Attributes().Where(static attribute => attribute.Name.LocalName is not ("viewBox" or "width" or "height"))];
        XElement[] sheets = [.. root.Descendants(Svg + "style")];
        // Cutting is done in sequence and yields plain strings, so the parallel recordings below
        // share no XML tree.
        var drawings = names.Select(name => Cut(groups[name], definitions, view, common, sheets)).ToArray();
        var parts = new SKPicture[names.Count];
        Parallel.For(0, parts.Length, i => parts[i] = Record(drawings[i], view));
        return parts;
    }

    /// <summary>
    /// Elements without an id are left out. Ids must be unique within the list, as ToDictionary
    /// throws on a duplicate.
    /// </summary>
    private static Dictionary<string, XElement> WithId(IEnumerable<XElement> elements) =>
        elements.Where(element => element.Attribute("id") is not null).ToDictionary(element => element.Attribute("id")!.Value);

    /// <summary>Enlarges the view box, since parts may extend beyond it.</summary>
    private static SKRect GrownView(XElement root)
    {
        var view = root.Attribute("viewBox")?.Value.Split(' ', ',').Select(v => float.Parse(v, CultureInfo.InvariantCulture)).ToArray();
        if (view is not [var x, var y, var width, var height]) throw new FormatException("the picture has no viewBox");
        var grown = SKRect.Create(x, y, width, height);
        // Inflate adds the full width and height on each side, which triples both. A view box of 0
        // 0 100 200 becomes -100 -200 300 600.
        grown.Inflate(width, height);
        return grown;
    }

    /// <summary>Creates an SVG document for one part, with only the definitions that it uses.</summary>
    private static string Cut(XElement group, Dictionary<string, XElement> definitions, SKRect view, XAttribute[] common, XElement[] sheets)
    {
        var needed = new Dictionary<string, XElement>();
        Collect(group);
        foreach (var sheet in sheets) Collect(sheet);
        // Elements and attributes that already have a parent are copied when added, so the source
        // tree stays whole for the next part. The common attributes must not contain the three set
        // here, because a repeated attribute throws.
        return new XElement(Svg + "svg", common, sheets,
            new XAttribute("viewBox", string.Create(CultureInfo.InvariantCulture, $"{view.Left} {view.Top} {view.Width} {view.Height}")),
            new XAttribute("width", view.Width),
            new XAttribute("height", view.Height),
            new XElement(Svg + "defs", needed.Values),
            group).ToString(SaveOptions.DisableFormatting);

        void Collect(XElement element)
        {
            var texts = element.DescendantsAndSelf().Attributes().Select(static attribute => attribute.Value);
            // Style sheets hold their references in their text, other elements in attributes.
            // TryAdd fails for a definition that is already collected, which ends the recursion
            // when definitions refer to each other in a circle.
            foreach (var id in texts.Append(element.Name.LocalName == "style" ? element.Value : "").SelectMany(SvgReader.FindReferences))
                if (definitions.TryGetValue(id, out var definition) && needed.TryAdd(id, definition)) Collect(definition);
        }
    }

    private static SKPicture Record(string drawing, SKRect view)
    {
        using var svg = new SKSvg();
        var picture = SvgReader.Read(svg, drawing);
        // The SVG library moves the view's corner to the origin, and disposes its picture with the reader.
        using var recorder = new SKPictureRecorder();
        // The offset restores the coordinates of the file: with the view's left at -100 and the
        // picture's at 0, it draws at -100. The recording's CullRect is then the view, which
        // Measure relies on.
        recorder.BeginRecording(view).DrawPicture(picture, view.Left - picture.CullRect.Left, view.Top - picture.CullRect.Top);
        return recorder.EndRecording();
    }

    /// <summary>Finds the bounds of the drawn pixels, using a small rendering.</summary>
    private static SKRect Measure(SKPicture picture)
    {
        var view = picture.CullRect;
        const int unitsPerPixel = 2;
        using var bitmap =
            new SKBitmap((int)(view.Width / unitsPerPixel) + 1, (int)(view.Height / unitsPerPixel) + 1, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Scale(1f / unitsPerPixel);
            // The last transform applies to the drawing first: the view's corner moves to the
            // origin, then everything is halved.
            canvas.Translate(-view.Left, -view.Top);
            canvas.DrawPicture(picture);
        }
        // With premultiplied alpha a fully transparent pixel is 0 in all four channels, so one
        // comparison per pixel is enough.
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        int left = bitmap.Width, right = -1, top = -1, bottom = -1;
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = pixels.Slice(y * bitmap.Width, bitmap.Width);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0) continue;
            if (top < 0) top = y;
            bottom = y;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u));
        }
        // One spare pixel is added on each side, as the small rendering is coarse. With view.Left
        // -100, left 40 and right 59, the edges are -22 and 22. A part without pixels gets a 1 by
        // 1 box, so its size isn't zero.
        return right < 0 ? SKRect.Create(1, 1) : new SKRect(
            view.Left + (left - 1) * unitsPerPixel, view.Top + (top - 1) * unitsPerPixel,
            view.Left + (right + 2) * unitsPerPixel, view.Top + (bottom + 2) * unitsPerPixel);
    }

    /// <summary>Packs the parts into rows, the tallest first.</summary>
    private static (SKPoint[] Corners, Vector2 Size) Arrange(SKRect[] parts)
    {
        var corners = new SKPoint[parts.Length];
        // Aims at a square with a tenth of spare area, but never narrower than the widest part
        // with its gaps. Four parts of 97 by 97 give the root of 44000, about 209.8, so two fit in
        // a row. There must be at least one part, as Max throws on none.
        var width = Math.Max(
            parts.Max(part => part.Width) + 2 * Gap,
            MathF.Sqrt(1.1f * parts.Sum(part => (part.Width + Gap) * (part.Height + Gap))));
        float x = Gap, y = Gap, shelf = 0;
        // The sort is stable, so equal bounds give an equal layout, which a cached atlas depends
        // on. Corners are stored under the original index, not the sorted one.
        foreach (var i in Enumerable.Range(0, parts.Length).OrderByDescending(i => parts[i].Height))
        {
            // Starts a new row below the tallest part of the current one.
            if (x + parts[i].Width + Gap > width) (x, y, shelf) = (Gap, y + shelf + Gap, 0);
            corners[i] = new SKPoint(x, y);
            x += parts[i].Width + Gap;
            shelf = Math.Max(shelf, parts[i].Height);
        }
        return (corners, new Vector2(width, y + shelf + Gap));
    }
}
