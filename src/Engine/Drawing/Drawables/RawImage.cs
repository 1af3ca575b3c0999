namespace Vantorial.Engine;

/// <summary>Shows a part of a picture or of a camera's render target in its object's rectangle.</summary>
public class RawImage : Drawable
{
    [Set] public Picture? Texture { get; set; }

    /// <summary>The visible part, from 0 to 1, Y up. The picture repeats outside of this range.</summary>
    [Set] public Box Region { get; set; } = new(0, 0, 1, 1);

    public override Picture? ShownPicture => Texture;

    public override Box Bounds => Transform is LayoutRect rect ? rect.Box
        : Texture is { Size: var size } ? new(-size.X / 2, -size.Y / 2, size.X, size.Y) : default;

    protected internal override void Draw(Painter painter)
    {
        if (Texture is { } texture) painter.DrawRegion(texture, Region, Bounds, Color);
        else painter.Fill(Bounds, Color);
    }
}
