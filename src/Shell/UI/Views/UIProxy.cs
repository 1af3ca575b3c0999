using Vantorial.Engine;

namespace QV;

/// <summary>
/// Represents an element that was moved in front of a camera that renders to a texture: shows its part of that
/// texture and forwards touches.
/// </summary>
public sealed class UIProxy : Component
{
    [Set] public required LayoutRect ProxiedElement { get; set; }

    /// <summary>
    /// One pixel of the texture is one unit. The centre of the texture is the origin of the element's parent.
    /// </summary>
    public void SetTexture(Picture texture)
    {
        var image = Object.Need<RawImage>();
        image.Texture = texture;
        Object.Need<TouchInteractiveItemHandler>().SwipeEnabled = true;
        var corner = ProxiedElement.LocalPosition.XY() + ProxiedElement.Box.Min * ProxiedElement.LocalScale.XY();
        var size = ProxiedElement.Size * ProxiedElement.LocalScale.XY();
        image.Region = new(corner.X / texture.Size.X + 0.5f, corner.Y / texture.Size.Y + 0.5f, size.X / texture.Size.X, size.Y / texture.Size.Y);
    }

    public void PlaceProxy(LayoutRect dest) => ProxiedElement.Object.SetParent(dest.Object);
}
