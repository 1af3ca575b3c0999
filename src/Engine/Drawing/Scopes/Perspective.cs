using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Draws its object and all descendants in perspective, so that cards that turn out of the page have depth. Everything
/// in the plane of the object keeps its size and position. Only on pages; hit testing ignores it.
/// </summary>
public sealed class Perspective : DrawingScope
{
    /// <summary>The distance between viewer and object, in units. The vanishing point is the centre of the object.</summary>
    [Set] public float Distance { get; set; } = 900;

    /// <summary>The transform in world space. The result must be divided by W.</summary>
    internal Matrix4x4 Matrix
    {
        get
        {
            var center = Transform.ToWorld(Transform is LayoutRect rect ? new(rect.Box.Center, 0) : default);
            var nearer = 1 / (Distance * Transform.WorldScale.X);
            return new(
                1, 0, 0, 0,
                0, 1, 0, 0,
                center.X * nearer, center.Y * nearer, 1, nearer,
                -center.X * center.Z * nearer, -center.Y * center.Z * nearer, 0, 1 - center.Z * nearer);
        }
    }
}
