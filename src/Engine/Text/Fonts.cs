using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;

namespace Vantorial.Engine;

public enum FontFace
{
    /// <summary>Narrow letters: all of the interface.</summary>
    Condensed,

    Normal,
}

/// <summary>The fonts that come with the program, by look. Each file is read when first needed.</summary>
public sealed class Fonts : IDisposable
{
    private static readonly (int Weight, string Name)[] Weights =
        [(300, "Light"), (400, "Regular"), (500, "Medium"), (600, "SemiBold"), (700, "Bold"), (800, "ExtraBold")];

    private readonly ConcurrentDictionary<(FontFace, string, bool), Typeface> _faces = new();
    private readonly ConcurrentDictionary<string, Typeface> _fallbacks = new();

    public string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "fonts");

    internal Typeface Find(FontFace face, int weight, bool italic)
    {
        var nearest = Weights.MinBy(known => Math.Abs(known.Weight - weight)).Name;
        return _faces.GetOrAdd((face, nearest, italic), static (look, fonts) =>
        {
            var (face, weight, italic) = look;
            var family = face == FontFace.Condensed ? "OpenSans_Condensed" : "OpenSans";
            var style = italic ? weight == "Regular" ? "Italic" : $"{weight}Italic" : weight;
            return fonts.Load($"{family}-{style}.ttf");
        }, this);
    }

    /// <summary>A face that has the letter, in the order in which fall-backs are tried, or the wanted one after all.</summary>
    internal Typeface ForLetter(Typeface wanted, int codePoint)
    {
        if (codePoint < 0x250 || wanted.Has(codePoint)) return wanted;
        foreach (var file in (ReadOnlySpan<string>)["Roboto-Regular.ttf"])
            if (_fallbacks.GetOrAdd(file, Load) is var fallback && fallback.Has(codePoint)) return fallback;
        return wanted;
    }

    public void Dispose()
    {
        foreach (var face in _faces.Values.Concat(_fallbacks.Values)) face.Dispose();
    }

    private Typeface Load(string file)
    {
        var path = Path.Combine(Folder, file);
        return new(SKTypeface.FromFile(path) ?? throw new FileNotFoundException($"there is no font {path}"), path);
    }
}

/// <summary>A font file, ready to shape and to paint with.</summary>
internal sealed class Typeface : IDisposable
{
    /// <summary>Letters are shaped once at this size; all other sizes are multiples of it.</summary>
    public const int ShapingSize = 1024;

    private readonly Blob _blob;
    private readonly Face _face;

    private readonly SKFont _font;

    public SKTypeface Skia { get; }
    public HarfBuzzSharp.Font Shaper { get; }

    /// <summary>For a size of 1; down is positive.</summary>
    public float Ascent { get; }

    public float Descent { get; }

    public Typeface(SKTypeface skia, string file)
    {
        Skia = skia;
        // Not from a stream: the shaper would go on reading memory that the runtime has given to others.
        _blob = Blob.FromFile(file);
        _face = new Face(_blob, 0);
        Shaper = new HarfBuzzSharp.Font(_face);
        Shaper.SetScale(ShapingSize, ShapingSize);
        Shaper.SetFunctionsOpenType();
        _font = new SKFont(skia, 1);
        Ascent = -_font.Metrics.Ascent;
        Descent = _font.Metrics.Descent;
    }

    public bool Has(int codePoint) => _font.ContainsGlyph(codePoint);

    public void Dispose()
    {
        _font.Dispose();
        Shaper.Dispose();
        _face.Dispose();
        _blob.Dispose();
        Skia.Dispose();
    }
}
