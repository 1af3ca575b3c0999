using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Vantorial.Engine;

/// <summary>The picture of a figure, taken apart: each part a drawing of its own, painted to bitmaps once for each size.</summary>
internal sealed class FigureArt : IDisposable
{
    /// <summary>Sizes grow by this factor, so that a figure that slowly comes nearer is not painted anew in each frame.</summary>
    private const float SizeStep = 1.41421356f;

    /// <summary>Around each part on its sheet, so that neighbours don't shine through when it is drawn smaller.</summary>
    private const int Gap = 4;

    private static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    private readonly SKPicture[] _pictures;
    private readonly Dictionary<int, FigureSheet> _sheets = [];
    private readonly Lock _lock = new();

    /// <summary>What each part covers in the rest pose, in units, Y downwards.</summary>
    public SKRect[] Bounds { get; }

    public FigureArt(string svg, IReadOnlyList<string> parts)
    {
        var root = XDocument.Parse(svg).Root!;
        var view = GrownView(root);
        var definitions = root.Elements(Svg + "defs").Elements().Where(e => e.Attribute("id") is not null).ToDictionary(e => e.Attribute("id")!.Value);
        var groups = root.Elements(Svg + "g").Where(e => e.Attribute("id") is not null).ToDictionary(e => e.Attribute("id")!.Value);
        _pictures = new SKPicture[parts.Count];
        Bounds = new SKRect[parts.Count];
        if (parts.FirstOrDefault(part => !groups.ContainsKey(part)) is { } missing) throw new FormatException($"the picture has no top group \"{missing}\"");
        var documents = parts.Select(part => Cut(groups[part], definitions, view)).ToArray();
        Parallel.For(0, parts.Count, i =>
        {
            _pictures[i] = Record(documents[i], view);
            Bounds[i] = Measure(_pictures[i], view);
        });
    }

    public FigureSheet Sheet(float pixelsPerUnit)
    {
        var size = (int)MathF.Ceiling(MathF.Log(Math.Clamp(pixelsPerUnit, 0.25f, 16), SizeStep) - 0.1f);
        lock (_lock)
        {
            if (!_sheets.TryGetValue(size, out var sheet)) _sheets[size] = sheet = Paint(MathF.Pow(SizeStep, size));
            return sheet;
        }
    }

    public void Dispose()
    {
        foreach (var picture in _pictures) picture.Dispose();
        foreach (var sheet in _sheets.Values) sheet.Image.Dispose();
    }

    /// <summary>Parts may reach out of the view.</summary>
    private static SKRect GrownView(XElement root)
    {
        var view = root.Attribute("viewBox")?.Value.Split(' ', ',').Select(v => float.Parse(v, CultureInfo.InvariantCulture)).ToArray();
        if (view is not [var x, var y, var width, var height]) throw new FormatException("the picture has no viewBox");
        var grown = SKRect.Create(x, y, width, height);
        grown.Inflate(width, height);
        return grown;
    }

    /// <summary>A picture of its own for one part, with those definitions that it refers to.</summary>
    private static string Cut(XElement group, Dictionary<string, XElement> definitions, SKRect view)
    {
        var needed = new Dictionary<string, XElement>();
        Collect(group);
        return new XElement(Svg + "svg",
            new XAttribute("viewBox", string.Create(CultureInfo.InvariantCulture, $"{view.Left} {view.Top} {view.Width} {view.Height}")),
            new XAttribute("width", view.Width),
            new XAttribute("height", view.Height),
            new XElement(Svg + "defs", needed.Values),
            group).ToString(SaveOptions.DisableFormatting);

        void Collect(XElement element)
        {
            foreach (var attribute in element.DescendantsAndSelf().Attributes())
                if (Reference(attribute) is { } id && definitions.TryGetValue(id, out var definition) && needed.TryAdd(id, definition))
                    Collect(definition);
        }
    }

    private static SKPicture Record(string document, SKRect view)
    {
        using var svg = new SKSvg();
        var picture = svg.FromSvg(document) ?? throw new FormatException("a part can't be drawn");
        // The reader moves the corner of the view to zero, and takes its picture along when it goes.
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(view).DrawPicture(picture, view.Left - picture.CullRect.Left, view.Top - picture.CullRect.Top);
        return recorder.EndRecording();
    }

    /// <summary>The id in href="#id" or url(#id).</summary>
    private static string? Reference(XAttribute attribute)
    {
        var value = attribute.Value;
        if (attribute.Name.LocalName == "href") return value is ['#', .. var id] ? id : null;
        var start = value.IndexOf("url(#", StringComparison.Ordinal);
        return start < 0 ? null : value[(start + 5)..value.IndexOf(')', start)];
    }

    /// <summary>The part of the view that is painted on, found on a small picture.</summary>
    private static SKRect Measure(SKPicture picture, SKRect view)
    {
        const int unitsPerPixel = 2;
        using var bitmap = new SKBitmap((int)(view.Width / unitsPerPixel) + 1, (int)(view.Height / unitsPerPixel) + 1, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Scale(1f / unitsPerPixel);
            canvas.Translate(-view.Left, -view.Top);
            canvas.DrawPicture(picture);
        }
        var pixels = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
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
        return right < 0 ? SKRect.Empty : new SKRect(
            view.Left + (left - 1) * unitsPerPixel, view.Top + (top - 1) * unitsPerPixel,
            view.Left + (right + 2) * unitsPerPixel, view.Top + (bottom + 2) * unitsPerPixel);
    }

    private FigureSheet Paint(float scale)
    {
        var places = new SKRectI[_pictures.Length];
        int width = 256, x = Gap, y = Gap, shelf = 0;
        var area = 0f;
        for (var i = 0; i < places.Length; i++)
        {
            places[i] = new SKRectI(0, 0, (int)MathF.Ceiling(Bounds[i].Width * scale), (int)MathF.Ceiling(Bounds[i].Height * scale));
            area += (places[i].Width + Gap) * (places[i].Height + Gap);
            width = Math.Max(width, places[i].Width + 2 * Gap);
        }
        width = Math.Max(width, (int)MathF.Sqrt(area * 1.1f));
        foreach (var i in Enumerable.Range(0, places.Length).OrderByDescending(i => places[i].Height))
        {
            if (x + places[i].Width + Gap > width) (x, y, shelf) = (Gap, y + shelf + Gap, 0);
            places[i].Offset(x, y);
            x = places[i].Right + Gap;
            shelf = Math.Max(shelf, places[i].Height);
        }

        using var surface = SKSurface.Create(new SKImageInfo(width, y + shelf + Gap, SKColorType.Rgba8888, SKAlphaType.Premul));
        for (var i = 0; i < places.Length; i++)
        {
            surface.Canvas.Save();
            surface.Canvas.ClipRect(places[i]);
            surface.Canvas.Translate(places[i].Left, places[i].Top);
            surface.Canvas.Scale(scale);
            surface.Canvas.Translate(-Bounds[i].Left, -Bounds[i].Top);
            surface.Canvas.DrawPicture(_pictures[i]);
            surface.Canvas.Restore();
        }
        return new FigureSheet(surface.Snapshot(), [.. places.Select(place => (SKRect)place)], Bounds, scale);
    }
}

/// <summary>All parts of a figure on one bitmap.</summary>
/// <param name="Places">Of each part, in pixels of the bitmap.</param>
/// <param name="Bounds">Of each part in the rest pose, in units, Y downwards.</param>
/// <param name="Scale">Pixels of the bitmap for a unit.</param>
internal sealed record FigureSheet(SKImage Image, SKRect[] Places, SKRect[] Bounds, float Scale);
