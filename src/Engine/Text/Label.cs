using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Shows a text in its object's rectangle. In layouts, it asks for the size of the text.</summary>
public class Label : Drawable, ILayoutElement
{
    private string _text = "";
    private string? _written;
    private string? _key;
    private TextStyle _style = new();
    private ShapedText? _shaped;
    private TextLayout? _layout, _wrapped;
    private Vector2 _laidOutFor, _natural;
    private float _wrappedFor;
    private SKShader? _gradientShader;
    private TextGlow? _glow;

    /// <summary>
    /// The displayed text. If the label has a key, the text is localized, and looked up again on each read. Text set by
    /// code is not localized.
    /// </summary>
    [Set]
    public string Text
    {
        get
        {
            if (_key is not null && IsCreated) Translate();
            return _text;
        }
        set
        {
            value ??= "";
            if (value == (_key is null ? _written : _text)) return;
            if (IsCreated) DoNotLocalize = true;
            _written = value;
            Show(IsCreated ? World.Service<TextHooks>().Rewrite(value) : value);
        }
    }

    /// <summary>The original text from the scene or from code, in English.</summary>
    public string SceneText => _written ?? _text;

    /// <summary>The key in the localization tables. If null, the game may find the key by the text.</summary>
    [Set]
    public string? Key
    {
        get => _key;
        set
        {
            _key = value;
            if (!IsCreated) return;
            if (value is null) Show(World.Service<TextHooks>().Rewrite(SceneText));
            else Translate();
        }
    }

    /// <summary>Whether the text is the same in all languages.</summary>
    [Set]
    public bool DoNotLocalize
    {
        get;
        set
        {
            field = value;
            if (!value || _key is null) return;
            (_key, _written, NeedsLocalizedString) = (null, _text, false);
        }
    }

    /// <summary>Whether the localization tables lack the text. The original text is shown then.</summary>
    public bool NeedsLocalizedString { get; private set; }

    [Set] public FontFace Face { get => _style.Face; set => Restyle(_style with { Face = value }); }
    [Set] public int Weight { get => _style.Weight; set => Restyle(_style with { Weight = value }); }
    [Set] public bool Italic { get => _style.Italic; set => Restyle(_style with { Italic = value }); }
    [Set] public float FontSize { get => _style.Size; set => Restyle(_style with { Size = value }); }

    /// <summary>If above 0, the font size is reduced down to this value until the text fits.</summary>
    [Set] public float SmallestSize { get => _style.SmallestSize; set => Restyle(_style with { SmallestSize = value }); }

    [Set] public float LineHeight { get => _style.LineHeight; set => Restyle(_style with { LineHeight = value }); }
    [Set] public float LetterSpacing { get => _style.LetterSpacing; set => Restyle(_style with { LetterSpacing = value }); }
    [Set] public LayoutAlign Align { get => _style.Align; set => Restyle(_style with { Align = value }); }
    [Set] public bool Wraps { get => _style.Wraps; set => Restyle(_style with { Wraps = value }); }
    [Set] public TextOverflow Overflow { get => _style.Overflow; set => Restyle(_style with { Overflow = value }); }

    /// <summary>Whether markup is interpreted. Turn it off for text written by players.</summary>
    [Set] public bool Rich { get => _style.Rich; set => Restyle(_style with { Rich = value }); }

    /// <summary>The width of the outline.</summary>
    [Set] public float Outline { get; set; }

    [Set] public Color OutlineColor { get; set; } = new(7 / 255f, 29 / 255f, 38 / 255f);

    /// <summary>The vertical offset of a shadow in the outline colour; 0 for none.</summary>
    [Set] public float Drop { get; set; }

    /// <summary>The width of the glow around the letters.</summary>
    [Set] public float Glow { get; set; }

    [Set] public Color GlowColor { get; set; } = Color.White;

    /// <summary>Colours at the corners of the text, multiplied with <see cref="Drawable.Color"/>.</summary>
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

    public int LineCount => Layout.LineCount;

    /// <summary>Whether the label has room for its whole text. Otherwise the text is cut off, or covers what is beside it.</summary>
    public bool FitsText => Layout.FitsBox;

    /// <summary>The font size after shrinking to fit.</summary>
    public float ShownFontSize => Layout.FontSize;

    public override Box Bounds
    {
        get
        {
            if (Clips) return Rect.Box;
            var text = Transform is LayoutRect rect ? rect.Box.Union(TextBox) : TextBox;
            return text.Grow(MathF.Max(Outline + Drop, Glow * TextGlow.Reach));
        }
    }

    /// <summary>The scroll offset of clipped text, from the left and from the top.</summary>
    internal Vector2 Scroll { get; set; }

    internal TextLayout Layout
    {
        get
        {
            var size = Transform is LayoutRect rect ? rect.Size : new Vector2(float.PositiveInfinity);
            if (_layout is not null && size == _laidOutFor) return _layout;
            ForgetLayout();
            _laidOutFor = size;
            return _layout = new(Shaped, size);
        }
    }

    /// <summary>The upper left corner of the layout, in local space.</summary>
    internal Vector2 Origin => Transform is LayoutRect rect
        ? new(rect.Box.Left - Scroll.X, rect.Box.Top + Scroll.Y)
        : new(-Layout.Size.X / 2, Layout.Size.Y / 2);

    private ShapedText Shaped => _shaped ??= new(World.Service<Fonts>(), _text, _style, World.Service<TextSprites>());

    /// <summary>Returns the size of the text when wrapped at that width.</summary>
    public Vector2 GetPreferredSize(float width = float.PositiveInfinity)
    {
        if (float.IsPositiveInfinity(width))
        {
            if (_natural == default) _natural = new TextLayout(Shaped, new(width)).Size;
            return _natural;
        }
        if (_wrapped is null || _wrappedFor != width) _wrapped = new(Shaped, new(width, float.PositiveInfinity));
        _wrappedFor = width;
        return _wrapped.Size;
    }

    /// <summary>Returns the link at a screen position in pixels, or null.</summary>
    public string? LinkAt(Vector2 screenPoint) => ToLayout(screenPoint) is { } point ? Layout.LinkAt(point) : null;

    /// <summary>Converts a screen position to layout coordinates. Returns null if the position doesn't lie on the label's plane.</summary>
    internal Vector2? ToLayout(Vector2 screenPoint) =>
        World.Pointer.ToLocal(Transform, screenPoint) is { } local ? new(local.X - Origin.X, Origin.Y - local.Y) : null;

    float ILayoutElement.PreferredSize(Axis axis)
    {
        // An empty text takes no space, not even a line.
        if (_text.Length == 0) return 0;
        if (axis == Axis.Horizontal) return MathF.Ceiling(GetPreferredSize().X);
        return MathF.Ceiling(Wraps ? GetPreferredSize(Rect.Width).Y : GetPreferredSize().Y);
    }

    /// <summary>Copies the original text, not its translation, so that the copy follows later changes of the language.</summary>
    protected internal override void OnCopied(Component original) => _text = ((Label)original).SceneText;

    protected override void OnCreated()
    {
        _written = _text;
        if (!DoNotLocalize) _key ??= World.Service<TextHooks>().FindKey(this);
        if (_key is null) Show(World.Service<TextHooks>().Rewrite(_text));
        else Translate();
    }

    protected override void OnDestroyed() => ForgetLayout();

    protected internal override int Appearance =>
        HashCode.Combine(_text, _style, (Outline, OutlineColor, Drop), (Glow, GlowColor), Gradient, Scroll) | 1;

    protected internal override void Draw(Painter painter)
    {
        if (_text.Length == 0 || Color.A * painter.Opacity <= 0) return;
        var skia = painter.Skia;
        skia.Save();
        if (Clips) skia.ClipRect(ToSkia(Rect.Box));
        skia.Translate(Origin.X, Origin.Y);
        skia.Scale(1, -1);

        // The outline must not show through translucent letters, so everything is first drawn into a layer.
        var isSeenThrough = Color.A * painter.Opacity < 1 || painter.Blend != BlendMode.Normal;
        if (isSeenThrough && (Outline > 0 || Drop > 0)) DrawAsOnePiece(painter);
        else DrawText(painter, Color);
        skia.Restore();
    }

    private bool Clips => Overflow == TextOverflow.Clip && Transform is LayoutRect;

    private static SKRect ToSkia(Box box) => new(box.Left, box.Bottom, box.Right, box.Top);

    private Box TextBox
    {
        get
        {
            var layout = Layout;
            var room = Transform is LayoutRect rect ? rect.Size - layout.Size : Vector2.Zero;
            var (left, top) = (Origin.X + room.X * Align.Share(Axis.Horizontal), Origin.Y - room.Y * Align.Share(Axis.Vertical));
            return new(left, top - layout.Size.Y, layout.Size.X, layout.Size.Y);
        }
    }

    private void DrawAsOnePiece(Painter painter)
    {
        var (opacity, blend, material) = (painter.Opacity, painter.Blend, painter.Material);
        var bounds = Bounds;
        var area = new SKRect(bounds.Left - Origin.X, Origin.Y - bounds.Top, bounds.Right - Origin.X, Origin.Y - bounds.Bottom);
        painter.Skia.SaveLayer(area, painter.Brush(Color.White.WithAlpha(Color.A)));
        (painter.Opacity, painter.Blend, painter.Material) = (1, BlendMode.Normal, null);
        DrawText(painter, Color.WithAlpha(1));
        (painter.Opacity, painter.Blend, painter.Material) = (opacity, blend, material);
        painter.Skia.Restore();
    }

    private void DrawText(Painter painter, Color color)
    {
        var (skia, text) = (painter.Skia, Layout.Paint);
        if (Glow > 0)
        {
            if (_glow is null || !_glow.IsValidFor(Glow, painter.PixelsPerUnit))
            {
                _glow?.Dispose();
                _glow = new(text, Glow, painter.PixelsPerUnit);
            }
            _glow.Draw(painter, GlowColor.WithAlpha(GlowColor.A * color.A));
        }
        if (Drop > 0) DrawInk(painter, text, Drop, color.A);
        if (Outline > 0) DrawInk(painter, text, 0, color.A);

        foreach (var run in text.Runs)
        {
            var paint = run.Color is null && Gradient is not null ? painter.Tint(color) : painter.Brush(ColorOf(run.Color, color));
            if (run.Color is null && Gradient is { } gradient) paint.Shader = _gradientShader ??= MakeShader(gradient);
            skia.DrawText(run.Blob, 0, 0, paint);
            paint.Shader = null;
        }
        foreach (var line in text.Underlines) skia.DrawRect(line.Box, painter.Brush(ColorOf(line.Color, color)));
        foreach (var (picture, box) in text.Pictures)
        {
            // Undo the vertical flip for pictures.
            skia.Save();
            skia.Scale(1, -1);
            painter.Draw(picture, new Box(box.Left, -box.Bottom, box.Width, box.Height), Color.White.WithAlpha(color.A));
            skia.Restore();
        }
    }

    /// <summary>Colours from the markup replace the label's colour, but keep its opacity.</summary>
    private static Color ColorOf(Color? explicitColor, Color label) => explicitColor is { } color ? color.WithAlpha(color.A * label.A) : label;

    private void DrawInk(Painter painter, TextPaint text, float lower, float opacity)
    {
        var paint = painter.Brush(OutlineColor.WithAlpha(OutlineColor.A * opacity));
        paint.Style = Outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = Outline * 2;
        paint.StrokeJoin = SKStrokeJoin.Round;
        foreach (var run in text.Runs) painter.Skia.DrawText(run.Blob, 0, lower, paint);
        foreach (var (box, _) in text.Underlines) painter.Skia.DrawRect(box.Left, box.Top + lower, box.Width, box.Height, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    private void Translate()
    {
        var hooks = World.Service<TextHooks>();
        var localized = hooks.Localize(this);
        NeedsLocalizedString = localized is null;
        Show(localized ?? hooks.Rewrite(SceneText));
    }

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
        (_shaped, _wrapped, _natural) = (null, null, default);
        this.TouchLayout();
    }

    private void ForgetLayout()
    {
        _layout?.Dispose();
        _layout = null;
        _glow?.Dispose();
        _glow = null;
        DropGradient();
    }

    private void DropGradient()
    {
        _gradientShader?.Dispose();
        _gradientShader = null;
    }

    /// <summary>Creates a shader from a 2×2 bitmap, interpolated over the text.</summary>
    private SKShader MakeShader(Gradient gradient)
    {
        using var bitmap = new SKBitmap(2, 2, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        bitmap.SetPixel(0, 0, (SKColor)gradient.TopLeft.ToSkia());
        bitmap.SetPixel(1, 0, (SKColor)gradient.TopRight.ToSkia());
        bitmap.SetPixel(0, 1, (SKColor)gradient.BottomLeft.ToSkia());
        bitmap.SetPixel(1, 1, (SKColor)gradient.BottomRight.ToSkia());
        using var image = SKImage.FromBitmap(bitmap);
        var box = TextBox;
        // Align the centres of the pixels with the corners of the text.
        var matrix = SKMatrix.CreateTranslation(-0.5f, -0.5f)
            .PostConcat(SKMatrix.CreateScale(MathF.Max(box.Width, 1), MathF.Max(box.Height, 1)))
            .PostConcat(SKMatrix.CreateTranslation(box.Left - Origin.X, Origin.Y - box.Top));
        return image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear), matrix);
    }
}
