using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>A loaded font file, for shaping and drawing.</summary>
internal sealed class Typeface : IDisposable
{
    /// <summary>Text is shaped at this size and then scaled.</summary>
    public const int ShapingSize = 1024;

    private readonly Blob _blob;
    private readonly Face _face;
    private readonly SKFont _font;

    public SKTypeface Skia { get; }
    public HarfBuzzSharp.Font Shaper { get; }

    /// <summary>For a font size of 1, downwards positive.</summary>
    public float Ascent { get; }

    public float Descent { get; }

    public float Height => Ascent + Descent;

    public ushort Ellipsis { get; }

    /// <summary>For a font size of 1.</summary>
    public float EllipsisWidth { get; }

    public Typeface(SKTypeface skia)
    {
        Skia = skia;
        using var stream = skia.OpenStream(out var index);
        _blob = Load(stream);
        _face = new Face(_blob, index);
        Shaper = new HarfBuzzSharp.Font(_face);
        Shaper.SetScale(ShapingSize, ShapingSize);
        Shaper.SetFunctionsOpenType();
        _font = At(1);
        Ascent = -_font.Metrics.Ascent;
        Descent = _font.Metrics.Descent;
        Ellipsis = _font.GetGlyph('…');
        EllipsisWidth = _font.MeasureText("…");
    }

    public bool Has(int codePoint) => _font.ContainsGlyph(codePoint);

    /// <summary>Creates a font without hinting and with subpixel positioning, so that letters keep their shape at any size.</summary>
    public SKFont At(float size) =>
        new(Skia, size) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };

    public void Dispose()
    {
        _font.Dispose();
        Shaper.Dispose();
        _face.Dispose();
        _blob.Dispose();
        Skia.Dispose();
    }

    /// <summary>Copies the file to unmanaged memory, since the shaper needs it at a fixed address for its whole lifetime.</summary>
    private static Blob Load(SKStreamAsset file)
    {
        var memory = Marshal.AllocHGlobal(file.Length);
        file.Read(memory, file.Length);
        return new Blob(memory, file.Length, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
    }
}
