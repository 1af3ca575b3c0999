namespace Vantorial.Engine;

/// <summary>How large a picture will appear.</summary>
/// <param name="Resolution">The pixels per unit at which it is rendered. Rounded, so that similar sizes share a bitmap.</param>
/// <param name="Pixels">The pixels per unit on the screen.</param>
public readonly record struct PictureUse(Picture Picture, float Resolution, float Pixels)
{
    public PictureUse(Picture picture, float resolution) : this(picture, resolution, resolution) { }
}
