using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// A text in its object's rectangle. To a layout it asks for the size of its text. A text that is set again as it was
/// changes nothing.
/// </summary>
public class Label : Drawable, ILayoutElement
{
    private string _text = "";
    private string? _key;
    private TextStyle _style = new();
    private TextLayout? _layout, _measured;
    private Vector2 _laidOutFor;
    private float _measuredFor;
    private SKShader? _gradientShader;
    private GlowImage? _glow;

    /// <summary>A label with a key shows the text of the player's language; reading it asks for that again.</summary>
    [Set]
    public string Text
    {
        get
        {
            if (_key is not null && IsCreated && World.Service<TextHooks>().Localize(this) is { } found) Show(found);
            return _text;
        }
        set => Show(IsCreated ? World.Service<TextHooks>().Rewrite(value ?? "") : value ?? "");
    }

    /// <summary>Under which the text stands in the language tables.</summary>
    [Set]
    public string? Key
    {
        get => _key;
        set
        {
            _key = value;
            if (IsCreated) _ = Text;
        }
    }

    [Set] public FontFace Face { get => _style.Face; set => Restyle(_style with { Face = value }); }
    [Set] public int Weight { get => _style.Weight; set => Restyle(_style with { Weight = value }); }
    [Set] public bool Italic { get => _style.Italic; set => Restyle(_style with { Italic = value }); }
    [Set] public float FontSize { get => _style.Size; set => Restyle(_style with { Size = value }); }

    /// <summary>When above 0, the letters shrink down to this to fit the rectangle.</summary>
    [Set] public float SmallestSize { get => _style.SmallestSize; set => Restyle(_style with { SmallestSize = value }); }

    [Set] public float LineHeight { get => _style.LineHeight; set => Restyle(_style with { LineHeight = value }); }
    [Set] public float LetterSpacing { get => _style.LetterSpacing; set => Restyle(_style with { LetterSpacing = value }); }
    [Set] public LayoutAlign Align { get => _style.Align; set => Restyle(_style with { Align = value }); }
    [Set] public bool Wraps { get => _style.Wraps; set => Restyle(_style with { Wraps = value }); }
    [Set] public TextOverflow Overflow { get => _style.Overflow; set => Restyle(_style with { Overflow = value }); }

    /// <summary>Off for whatever players write: markup then shows as it was typed.</summary>
    [Set] public bool Rich { get => _style.Rich; set => Restyle(_style with { Rich = value }); }

    /// <summary>How far the ink reaches beyond the letters.</summary>
    [Set] public float Outline { get; set; }

    [Set] public Color OutlineColor { get; set; } = new(7 / 255f, 29 / 255f, 38 / 255f);

    /// <summary>The same text in ink, so much lower: what lifts it off a picture.</summary>
    [Set] public float Drop { get; set; }

    /// <summary>A soft light around the letters, so wide.</summary>
    [Set] public float Glow { get; set; }

    [Set] public Color GlowColor { get; set; } = Color.White;

    /// <summary>Colours for the corners of the text, in place of white.</summary>
    [Set]
    public Gradient? Gradient
    {
        get;
        set
        {
            field = value;
            DropGradient();
        }
    }

    /// <summary>The letters' size after shrinking.</summary>
    public float ShownFontSize => Layout.FontSize;

    /// <summary>What the text takes within the rectangle.</summary>
    public Vector2 TextSize => Layout.Size;

    public int LineCount => Layout.LineCount;

    public override Box Bounds => (Transform is LayoutRect rect ? rect.Box : new Box(-Layout.Size.X / 2, -Layout.Size.Y / 2, Layout.Size.X, Layout.Size.Y))
        .Union(TextBox).Grow(Outline + Drop + Glow);

    internal TextLayout Layout
    {
        get
        {
            var size = Transform is LayoutRect rect ? rect.Size : new Vector2(float.PositiveInfinity);
            if (_layout is not null && size == _laidOutFor) return _layout;
            ForgetLayout();
            _laidOutFor = size;
            return _layout = Measure(size);
        }
    }

    /// <summary>The upper left of the layout, in the object's space.</summary>
    internal Vector2 Origin => Transform is LayoutRect rect ? new(rect.Box.Left, rect.Box.Top) : new(-Layout.Size.X / 2, Layout.Size.Y / 2);

    /// <summary>Width and height of the text in a box, both at once.</summary>
    public Vector2 GetPreferredSize(float width = float.PositiveInfinity)
    {
        if (_measured is not null && _measuredFor == width) return _measured.Size;
        _measured?.Dispose();
        _measured = Measure(new(width, float.PositiveInfinity));
        _measuredFor = width;
        return _measured.Size;
    }

    /// <summary>The link under a point of the screen, in pixels, or null.</summary>
    public string? LinkAt(Vector2 screenPoint)
    {
        if (World.Pointer.ToLocal(Transform, screenPoint) is not { } local) return null;
        return Layout.LinkAt(new(local.X - Origin.X, Origin.Y - local.Y));
    }

    float ILayoutElement.PreferredSize(Axis axis)
    {
        if (axis == Axis.Horizontal) return MathF.Ceiling(GetPreferredSize().X);
        return MathF.Ceiling(Wraps ? GetPreferredSize(Rect.Width).Y : GetPreferredSize().Y);
    }

    protected override void OnCreated()
    {
        if (_key is null) Text = _text;
        else _ = Text;
    }

    protected override void OnDestroyed()
    {
        ForgetLayout();
        _measured?.Dispose();
    }

    protected internal override int Appearance => HashCode.Combine(_text, _style, Outline, OutlineColor, Drop, Glow, GlowColor, Gradient) | 1;

    protected internal override void Draw(Painter painter)
    {
        if (_text.Length == 0) return;
        var layout = Layout;
        var skia = painter.Skia;
        skia.Save();
        skia.Translate(Origin.X, Origin.Y);
        skia.Scale(1, -1);
        if (Glow > 0) DrawGlow(painter, layout);
        if (Drop > 0) DrawInk(painter, layout, Drop);
        if (Outline > 0) DrawInk(painter, layout, 0);

        foreach (var run in layout.Runs)
        {
            var paint = painter.Brush(run.Color is { } own ? own * Color : Color);
            if (Gradient is { } gradient && run.Color is null) paint.Shader = _gradientShader ??= MakeShader(gradient, layout);
            skia.DrawText(run.Blob, 0, 0, paint);
            paint.Shader = null;
        }
        foreach (var (box, color) in layout.Underlines) skia.DrawRect(box, painter.Brush(color is { } own ? own * Color : Color));
        foreach (var (picture, box) in layout.Pictures)
        {
            // Pictures are painted upright.
            skia.Save();
            skia.Scale(1, -1);
            painter.Draw(picture, new Box(box.Left, -box.Bottom, box.Width, box.Height), Color.White.WithAlpha(Color.A));
            skia.Restore();
        }
        skia.Restore();
    }

    private Box TextBox
    {
        get
        {
            var layout = Layout;
            var place = Transform is LayoutRect rect ? rect.Size - layout.Size : Vector2.Zero;
            return new(Origin.X + place.X * Align.Share(Axis.Horizontal), Origin.Y - place.Y * Align.Share(Axis.Vertical) - layout.Size.Y, layout.Size.X, layout.Size.Y);
        }
    }

    private void DrawInk(Painter painter, TextLayout layout, float lower)
    {
        var paint = painter.Brush(OutlineColor.WithAlpha(OutlineColor.A * Color.A));
        paint.Style = Outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = Outline * 2;
        paint.StrokeJoin = SKStrokeJoin.Round;
        foreach (var run in layout.Runs) painter.Skia.DrawText(run.Blob, 0, lower, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>The light is blurred once and kept as a picture.</summary>
    private void DrawGlow(Painter painter, TextLayout layout)
    {
        var scale = painter.PixelsPerUnit;
        if (_glow is not { } glow || glow.Scale < scale || glow.Width != Glow) _glow = glow = GlowImage.Make(layout, Glow, scale);
        var paint = painter.Brush(GlowColor.WithAlpha(GlowColor.A * Color.A));
        painter.Skia.DrawImage(glow.Image, glow.Box, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    private TextLayout Measure(Vector2 box) => new(World.Service<Fonts>(), _text, _style, box, World.Service<TextSprites>());

    private void Show(string text)
    {
        if (text == _text) return;
        _text = text;
        Changed();
    }

    private void Restyle(TextStyle style)
    {
        if (style == _style) return;
        _style = style;
        Changed();
    }

    private void Changed()
    {
        ForgetLayout();
        _measured?.Dispose();
        _measured = null;
        this.TouchLayout();
    }

    private void ForgetLayout()
    {
        _layout?.Dispose();
        _layout = null;
        _glow?.Image.Dispose();
        _glow = null;
        DropGradient();
    }

    private void DropGradient()
    {
        _gradientShader?.Dispose();
        _gradientShader = null;
    }

    /// <summary>Four pixels, smoothly stretched over the text.</summary>
    private SKShader MakeShader(Gradient gradient, TextLayout layout)
    {
        using var bitmap = new SKBitmap(2, 2, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        bitmap.SetPixel(0, 0, (SKColor)(gradient.TopLeft * Color).ToSkia());
        bitmap.SetPixel(1, 0, (SKColor)(gradient.TopRight * Color).ToSkia());
        bitmap.SetPixel(0, 1, (SKColor)(gradient.BottomLeft * Color).ToSkia());
        bitmap.SetPixel(1, 1, (SKColor)(gradient.BottomRight * Color).ToSkia());
        using var image = SKImage.FromBitmap(bitmap);
        var box = TextBox;
        var (left, top) = (box.Left - Origin.X, Origin.Y - box.Top);
        // The colours of the corners lie in the middles of the pixels.
        var matrix = SKMatrix.CreateTranslation(-0.5f, -0.5f)
            .PostConcat(SKMatrix.CreateScale(MathF.Max(layout.Size.X, 1), MathF.Max(layout.Size.Y, 1)))
            .PostConcat(SKMatrix.CreateTranslation(left, top));
        return image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear), matrix);
    }

    private sealed record GlowImage(SKImage Image, SKRect Box, float Scale, float Width)
    {
        public static GlowImage Make(TextLayout layout, float width, float scale)
        {
            var box = SKRect.Empty;
            foreach (var run in layout.Runs) box = box.IsEmpty ? run.Blob.Bounds : SKRect.Union(box, run.Blob.Bounds);
            box.Inflate(width * 2, width * 2);
            using var surface = SKSurface.Create(new SKImageInfo(Math.Max(1, (int)(box.Width * scale)), Math.Max(1, (int)(box.Height * scale)), SKColorType.Alpha8, SKAlphaType.Premul));
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, width / 2);
            using var paint = new SKPaint { MaskFilter = blur, IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = width / 2 };
            surface.Canvas.Scale(scale);
            surface.Canvas.Translate(-box.Left, -box.Top);
            foreach (var run in layout.Runs) surface.Canvas.DrawText(run.Blob, 0, 0, paint);
            return new(surface.Snapshot(), box, scale, width);
        }
    }
}
