using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Masks all descendants with the alpha channel of a picture. Hit testing uses only the picture's rectangle.</summary>
public sealed class Mask : DrawingScope, IRaycastFilter
{
    /// <summary>The mask, stretched to the object's rectangle. Only its alpha channel is used.</summary>
    [Set] public required Picture Picture { get; set; }

    /// <summary>Whether the outside of the shape is visible instead.</summary>
    [Set] public bool Inverted { get; set; }

    public bool IsRaycastLocationValid(Vector2 screenPoint) =>
        Inverted || (World.Renderer.TryToLocal(Transform, screenPoint, out var local) && Area.Contains(local));

    internal Box Area => Transform is LayoutRect rect ? rect.Box : new(-Picture.Size.X / 2, -Picture.Size.Y / 2, Picture.Size.X, Picture.Size.Y);
}
