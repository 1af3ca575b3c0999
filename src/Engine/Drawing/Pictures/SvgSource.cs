using System.Globalization;
using System.Numerics;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace Vantorial.Engine;

/// <summary>A picture from an SVG file.</summary>
internal sealed class SvgSource : PictureSource
{
    /// <summary>The additional space in units for files with overflow="visible".</summary>
    public const float Overflow = 32;

    private readonly string _text;
    private readonly string _file;
    private readonly string _key;
    private readonly PictureCache _cache;
    private readonly float _overflow;

    public override Vector2 Size { get; }
    public override bool IsScalable => true;

    /// <summary>Whether the picture is rendered with additional space around its view box.</summary>
    public bool Overflows => _overflow > 0;

    /// <param name="file">For error messages.</param>
    public SvgSource(string text, PictureCache cache, string file)
    {
        (_text, _cache, _key, _file) = (text, cache, PictureCache.KeyOf(text), file);
        using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        reader.MoveToContent();
        if (reader.GetAttribute("overflow") == "visible") _overflow = Overflow;
        Size = ReadSize(reader) + new Vector2(2 * _overflow);
    }

    public override Bitmap Paint(float pixelsPerUnit)
    {
        var info = InfoAt(pixelsPerUnit);
        return Bitmap.Of(_cache.Get(_key, info, () => Paint(info)), pixelsPerUnit);
    }

    public override bool TryLoad(float pixelsPerUnit, out Bitmap bitmap)
    {
        var cached = _cache.TryGet(_key, InfoAt(pixelsPerUnit));
        bitmap = cached is null ? default : Bitmap.Of(cached, pixelsPerUnit);
        return cached is not null;
    }

    private SKImageInfo InfoAt(float pixelsPerUnit)
    {
        var size = Size * pixelsPerUnit;
        return new(Math.Max(1, (int)MathF.Round(size.X)), Math.Max(1, (int)MathF.Round(size.Y)), SKColorType.Rgba8888, SKAlphaType.Premul);
    }

    private SKImage Paint(SKImageInfo info)
    {
        using var svg = new SKSvg();
        var drawing = Read(svg);
        using var surface = SKSurface.Create(info);
        surface.Canvas.Scale(info.Width / Size.X, info.Height / Size.Y);
        surface.Canvas.Translate(_overflow, _overflow);
        var (size, drawn) = (Size - new Vector2(2 * _overflow), drawing.CullRect);
        // Sizes in millimetres and the like don't count, but the SVG library draws in them. It rounds to whole units.
        if (Math.Abs(size.X - drawn.Width) >= 1 || Math.Abs(size.Y - drawn.Height) >= 1) surface.Canvas.Scale(size.X / drawn.Width, size.Y / drawn.Height);
        surface.Canvas.Translate(-drawn.Left, -drawn.Top);
        surface.Canvas.DrawPicture(drawing);
        return surface.Snapshot();
    }

    private SKPicture Read(SKSvg svg)
    {
        try { return SvgReader.Read(svg, _text); }
        catch (XmlException error) { throw new BrokenFileException([FileProblem.From(_file, error)]); }
    }

    private static Vector2 ReadSize(XmlReader svg)
    {
        if (Number(svg.GetAttribute("width")) is { } width && Number(svg.GetAttribute("height")) is { } height) return new(width, height);
        if (svg.GetAttribute("viewBox")?.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries) is [_, _, var w, var h])
            return new(float.Parse(w, CultureInfo.InvariantCulture), float.Parse(h, CultureInfo.InvariantCulture));
        throw new FormatException("the drawing says neither its width and height nor its viewBox");
    }

    private static float? Number(string? text)
    {
        if (text?.EndsWith("px", StringComparison.Ordinal) == true) text = text[..^2];
        return float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : null;
    }
}
