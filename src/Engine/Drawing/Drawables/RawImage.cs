namespace Vantorial.Engine;

/// <summary>Shows a part of a picture in its object's rectangle: of a file's, or of what a camera painted.</summary>
public class RawImage : Drawable
{
    [Set] public Picture? Texture { get; set; }

    /// <summary>From 0 to 1 with Y up. Beyond that, the picture repeats.</summary>
    [Set] public Box Region { get; set; } = new(0, 0, 1, 1);

    public override Box Bounds => Transform is LayoutRect rect ? rect.Box
        : Texture is { Size: var size } ? new(-size.X / 2, -size.Y / 2, size.X, size.Y) : default;

    protected internal override void Draw(Painter painter)
    {
        if (Texture is { } texture) painter.DrawRegion(texture, Region, Bounds, Color);
        else painter.Fill(Bounds, Color);
    }
}
