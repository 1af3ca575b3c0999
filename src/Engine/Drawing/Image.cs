using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Shows a picture in its object's rectangle; at a plain place, in the picture's own size around the place.
/// To a layout it asks for the picture's size.
/// </summary>
public class Image : Drawable, ILayoutElement
{
    private Picture? _picture, _overriding;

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

    /// <summary>Shown in place of <see cref="Picture"/> for as long as it is set.</summary>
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

    public Picture? ShownPicture => _overriding ?? _picture;

    [Set] public ImageMode Mode { get; set; }

    /// <summary>Shrinks the picture to fit into the rectangle, instead of stretching it.</summary>
    [Set] public bool KeepAspect { get; set; }

    /// <summary>Whether a stretched picture shows its middle, or its margins only.</summary>
    [Set] public bool Middle { get; set; } = true;

    public override Box Bounds => ShownPicture is { } picture ? Area(picture).Grow(picture.Bleed)
        : Transform is LayoutRect rect ? rect.Box : default;

    /// <summary>Gives the rectangle the size of the picture.</summary>
    public void SetNativeSize()
    {
        if (ShownPicture is not { } picture) return;
        Rect.SetSize(Axis.Horizontal, picture.Size.X);
        Rect.SetSize(Axis.Vertical, picture.Size.Y);
    }

    public float PreferredSize(Axis axis) => ShownPicture is not { } picture ? -1 : axis == Axis.Horizontal ? picture.Size.X : picture.Size.Y;

    protected internal override void Draw(Painter painter)
    {
        if (ShownPicture is not { } picture)
        {
            if (Transform is LayoutRect plain) painter.Fill(plain.Box, Color);
            return;
        }
        var area = Area(picture);
        if (Mode == ImageMode.Tiled) painter.DrawTiled(picture, area, Color);
        else if (Mode == ImageMode.Sliced && picture.IsSliced) painter.DrawSliced(picture, area, Color, Middle);
        else painter.Draw(picture, area, Color);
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

public enum ImageMode
{
    /// <summary>The middle stretches, the margins keep their size. A picture without margins is stretched as a whole.</summary>
    Sliced,

    /// <summary>All of it is stretched.</summary>
    Simple,

    /// <summary>Repeated in its own size.</summary>
    Tiled,
}
