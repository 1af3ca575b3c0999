using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// What lies below its object is seen through the shape of a picture, soft edges included. It can be hit within the
/// picture's rectangle only.
/// </summary>
public sealed class Mask : DrawingScope, IRaycastFilter
{
    /// <summary>Its opacity counts, its colours don't. Stretched into the object's rectangle.</summary>
    [Set] public required Picture Picture { get; set; }

    /// <summary>Shows what lies outside of the shape instead.</summary>
    [Set] public bool Inverted { get; set; }

    public bool IsRaycastLocationValid(Vector2 screenPoint) =>
        Inverted || (World.Renderer.TryToLocal(Transform, screenPoint, out var local) && Area.Contains(local));

    internal Box Area => Transform is LayoutRect rect ? rect.Box : new(-Picture.Size.X / 2, -Picture.Size.Y / 2, Picture.Size.X, Picture.Size.Y);
}
