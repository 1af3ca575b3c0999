using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Stands in for an element that was moved to where a camera paints it into a texture: shows its part of that texture,
/// and takes its touches.
/// </summary>
public sealed class UIProxy : Component
{
    [Set] public required LayoutRect ProxiedElement { get; set; }

    /// <summary>A pixel of the texture is a unit; the middle of the texture is the origin of the element's parent.</summary>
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
