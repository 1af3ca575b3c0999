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
            // W is 1 in the plane of the object, and grows by this with each unit behind it.
            var growth = 1 / (Distance * Transform.WorldScale.X);
            return new(
                1, 0, 0, 0,
                0, 1, 0, 0,
                center.X * growth, center.Y * growth, 1, growth,
                -center.X * center.Z * growth, -center.Y * center.Z * growth, 0, 1 - center.Z * growth);
        }
    }
}
