using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// Shows a picture in its object's rectangle. Without a rectangle, the picture has its own size and is centred on the
/// object. In layouts, the image asks for the size of the picture.
/// </summary>
public class Image : Drawable, ILayoutElement
{
    private Picture? _picture, _overriding;
    private Wedge? _wedge;

    [Set]
    public Picture? Picture
    {
        get => _picture;
        set
        {
            if (_picture == value) return;
            _picture = value;
            this.TouchLayout();
        }
    }

    /// <summary>Replaces <see cref="Picture"/> while it is set.</summary>
    public Picture? OverridePicture
    {
        get => _overriding;
        set
        {
            if (_overriding == value) return;
            _overriding = value;
            this.TouchLayout();
        }
    }

    public override Picture? ShownPicture => _overriding ?? _picture;

    public override float PictureStretch
    {
        get
        {
            if (!IsWhole || ShownPicture is not { } picture) return 1;
            var stretch = Area(picture).Size / picture.Size;
            return MathF.Max(stretch.X, stretch.Y) is > 0 and var larger ? picture.LimitStretch(larger) : 1;
        }
    }

    [Set] public ImageMode Mode { get; set; }

    /// <summary>Whether to scale the picture to fit into the rectangle instead of stretching it.</summary>
    [Set] public bool KeepAspect { get; set; }

    /// <summary>Whether a sliced picture is drawn with its centre, or only with its borders.</summary>
    [Set] public bool Middle { get; set; } = true;

    /// <summary>How the picture is clipped if <see cref="FillAmount"/> is below 1.</summary>
    [Set] public FillMode FillMode { get; set; }

    /// <summary>The visible part, from 0 to 1.</summary>
    [Set] public float FillAmount { get; set; } = 1;

    /// <summary>The start of a radial fill in degrees, clockwise from the top.</summary>
    [Set] public float FillStart { get; set; }

    /// <summary>Whether the picture is drawn as a single piece.</summary>
    internal bool IsWhole => ShownPicture is { } picture && (Mode == ImageMode.Simple || (Mode == ImageMode.Sliced && !picture.IsSliced));

    public override Box Bounds => ShownPicture is { } picture ? Area(picture).Grow(picture.Bleed)
        : Transform is LayoutRect rect ? rect.Box : default;

    protected internal override int Appearance => HashCode.Combine(ShownPicture, Mode, KeepAspect, Middle, FillMode, FillAmount, FillStart) | 1;

    /// <summary>A sliced picture only needs space for its borders.</summary>
    public float PreferredSize(Axis axis)
    {
        if (ShownPicture is not { } picture) return -1;
        if (Mode == ImageMode.Sliced && picture.IsSliced)
            return axis == Axis.Horizontal ? picture.Border.Left + picture.Border.Right : picture.Border.Top + picture.Border.Bottom;
        return axis == Axis.Horizontal ? picture.Size.X : picture.Size.Y;
    }

    protected internal override void Draw(Painter painter)
    {
        var area = ShownPicture is { } shown ? Area(shown) : Transform is LayoutRect plain ? plain.Box : default;
        if (FillMode == FillMode.All || FillAmount >= 1)
        {
            DrawWhole(painter, area);
            return;
        }
        if (FillAmount <= 0) return;
        painter.Skia.Save();
        ClipToFill(painter.Skia, area, ShownPicture?.Bleed ?? 0);
        DrawWhole(painter, area);
        painter.Skia.Restore();
    }

    private void DrawWhole(Painter painter, Box area)
    {
        if (ShownPicture is not { } picture) painter.Fill(area, Color);
        else if (Mode == ImageMode.Tiled) painter.DrawTiled(picture, area, Color);
        else if (IsWhole) painter.Draw(picture, area, Color);
        else painter.DrawSliced(picture, area, Color, Middle);
    }

    private void ClipToFill(SKCanvas canvas, Box area, float bleed)
    {
        if (FillMode is FillMode.Clockwise or FillMode.CounterClockwise)
        {
            _wedge ??= new Wedge();
            canvas.ClipPath(_wedge.Get(area.Grow(bleed), FillStart, FillMode == FillMode.Clockwise ? FillAmount : -FillAmount),
                SKClipOperation.Intersect, true);
            return;
        }
        var (left, bottom) = (area.Left - bleed, area.Bottom - bleed);
        var (right, top) = (area.Right + bleed, area.Top + bleed);
        switch (FillMode)
        {
            case FillMode.FromLeft: right = area.Left + area.Width * FillAmount; break;
            case FillMode.FromRight: left = area.Right - area.Width * FillAmount; break;
            case FillMode.FromBottom: top = area.Bottom + area.Height * FillAmount; break;
            case FillMode.FromTop: bottom = area.Top - area.Height * FillAmount; break;
        }
        canvas.ClipRect(new SKRect(left, bottom, right, top), SKClipOperation.Intersect, true);
    }

    private Box Area(Picture picture)
    {
        if (Transform is not LayoutRect rect) return new(-picture.Size.X / 2, -picture.Size.Y / 2, picture.Size.X, picture.Size.Y);
        var box = rect.Box;
        if (!KeepAspect) return box;
        var size = picture.Size * MathF.Min(box.Width / picture.Size.X, box.Height / picture.Size.Y);
        var corner = box.Center - size / 2;
        return new(corner.X, corner.Y, size.X, size.Y);
    }
}
