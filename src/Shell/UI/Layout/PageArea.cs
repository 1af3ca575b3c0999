using System.Numerics;

namespace QV;

/// <summary>A rectangle in page coordinates: X to the right, Y down from the upper edge.</summary>
public readonly record struct PageArea(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Bottom => Y + Height;
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    private bool HasSize => Width > 0 && Height > 0;

    /// <summary>Rectangles that only touch or have no area don't overlap.</summary>
    public bool Overlaps(in PageArea other) =>
        HasSize && other.HasSize && Right > other.X && X < other.Right && Bottom > other.Y && Y < other.Bottom;

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Bottom;
}
