using SkiaSharp;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows two sets of the board's tiles as a picture.</summary>
public sealed class BoardBitmapper : RawImage
{
    private (BitField128, BitField128, Color, Color, Color, int, int, int, int)? _painted;

    /// <summary>The size of the picture in pixels, including a border around the tiles.</summary>
    [Set] public int TextureWidth { get; set; } = 128;
    [Set] public int TextureHeight { get; set; } = 128;
    [Set] public int Margin { get; set; } = 10;

    /// <summary>Tiles in a row, and rows.</summary>
    [Set] public int Width { get; set; } = 7;

    /// <summary>The two sets of tiles, of which the first covers the second. Tiles are indexed from the lower left corner.</summary>
    public BitField128 Shape1 { get; set; }
    public BitField128 Shape2 { get; set; }

    [Set] public Color Color1 { get; set; } = Color.Black;
    [Set] public Color Color2 { get; set; } = new(0.5f, 0.5f, 0.5f);
    [Set] public Color Background { get; set; } = Color.White;

    /// <summary>Updates the picture if anything has changed.</summary>
    public void UpdateTex()
    {
        var wanted = (Shape1, Shape2, Color1, Color2, Background, TextureWidth, TextureHeight, Margin, Width);
        if (_painted == wanted) return;
        _painted = wanted;
        var (width, height) = (Math.Max(TextureWidth, 1), Math.Max(TextureHeight, 1));
        var (cellWidth, cellHeight) = Width > 0 ? (Math.Max((width - 2 * Margin) / Width, 0), Math.Max((height - 2 * Margin) / Width, 0)) : (0, 0);

        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Clear(Background.ToSkia());
        using var paint = new SKPaint();
        foreach (var index in Shape1 | Shape2)
        {
            if (index >= Width * Width) break;
            paint.ColorF = (Shape1.TestIndex(index) ? Color1 : Color2).ToSkia();
            var (left, bottom) = (Margin + index % Width * cellWidth, Margin + index / Width * cellHeight);
            surface.Canvas.DrawRect(left, height - bottom - cellHeight, cellWidth, cellHeight, paint);
        }
        Texture?.Dispose();
        Texture = Picture.From(surface.Snapshot());
        // Only the tiles are shown, not the border.
        Region = new((float)Margin / width, (float)Margin / height, (float)Width * cellWidth / width, (float)Width * cellHeight / height);
    }

    protected override void OnEnabled() => UpdateTex();

    protected override void OnDestroyed() => Texture?.Dispose();
}
