using SkiaSharp;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows two sets of the board's tiles as a picture.</summary>
public sealed class BoardBitmapper : RawImage, IUpdate
{
    private SKSurface? _tex;
    private (int, int, int, int) _built;
    private (SerializableBitField128, SerializableBitField128, Color, Color, Color)? _painted;

    /// <summary>The size of the picture in pixels, including a border around the tiles.</summary>
    [Set] public int TextureWidth { get; set; } = 128;
    [Set] public int TextureHeight { get; set; } = 128;
    [Set] public int Margin { get; set; } = 10;

    /// <summary>The number of tiles in a row, and of rows.</summary>
    [Set] public int Width { get; set; } = 7;

    /// <summary>The two sets of tiles, of which the first covers the second. Tiles are indexed from the lower left corner.</summary>
    [Set] public SerializableBitField128 Shape1 { get; set; }
    [Set] public SerializableBitField128 Shape2 { get; set; }

    [Set] public Color Color1 { get; set; } = Color.Black;
    [Set] public Color Color2 { get; set; } = new(0.5f, 0.5f, 0.5f);
    [Set] public Color Background { get; set; } = Color.White;

    private int CellWidth => Width > 0 ? Math.Max((TextureWidth - 2 * Margin) / Width, 0) : 0;
    private int CellHeight => Width > 0 ? Math.Max((TextureHeight - 2 * Margin) / Width, 0) : 0;

    public void Update()
    {
        BuildTex();
        UpdateTex();
    }

    /// <summary>Creates an empty picture if its size has changed.</summary>
    public void BuildTex()
    {
        (TextureWidth, TextureHeight) = (Math.Max(TextureWidth, 1), Math.Max(TextureHeight, 1));
        if (_tex is not null && _built == (TextureWidth, TextureHeight, Margin, Width)) return;
        _built = (TextureWidth, TextureHeight, Margin, Width);
        _tex?.Dispose();
        _tex = SKSurface.Create(new SKImageInfo(TextureWidth, TextureHeight));
        _painted = null;
        // Only the tiles are shown, not the border.
        Region = new((float)Margin / TextureWidth, (float)Margin / TextureHeight, (float)Width * CellWidth / TextureWidth,
            (float)Width * CellHeight / TextureHeight);
    }

    /// <summary>Paints the tiles if they or their colours have changed.</summary>
    public void UpdateTex()
    {
        var expected = (Shape1, Shape2, Color1, Color2, Background);
        if (_tex is null || _painted == expected) return;
        _painted = expected;
        _tex.Canvas.Clear(Background.ToSkia());
        using var paint = new SKPaint();
        BitField128 first = Shape1, second = Shape2;
        foreach (var index in first | second)
        {
            if (index >= Width * Width) break;
            paint.ColorF = (first.TestIndex(index) ? Color1 : Color2).ToSkia();
            var (left, bottom) = (Margin + index % Width * CellWidth, Margin + index / Width * CellHeight);
            _tex.Canvas.DrawRect(left, TextureHeight - bottom - CellHeight, CellWidth, CellHeight, paint);
        }
        Texture?.Dispose();
        Texture = Picture.From(_tex.Snapshot());
    }

    protected override void OnEnabled() => Update();

    protected override void OnDestroyed()
    {
        Texture?.Dispose();
        _tex?.Dispose();
    }
}
