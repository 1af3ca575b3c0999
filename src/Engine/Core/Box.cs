using System.Numerics;

namespace Vantorial.Engine;

/// <summary>An axis-aligned rectangle. Y points up, except in pictures and texts.</summary>
public readonly record struct Box(float X, float Y, float Width, float Height)
{
    public float Left => X;
    public float Bottom => Y;
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(X + Width, Y + Height);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public static Box Between(Vector2 a, Vector2 b)
    {
        var min = Vector2.Min(a, b);
        var size = Vector2.Max(a, b) - min;
        return new(min.X, min.Y, size.X, size.Y);
    }

    public bool Contains(Vector2 point) => point.X >= Left && point.X < Right && point.Y >= Bottom && point.Y < Top;

    public bool Overlaps(in Box other) =>
        other.Left < Right && Left < other.Right && other.Bottom < Top && Bottom < other.Top;

    public Box Union(in Box other) => Between(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));

    /// <summary>Returns the box enlarged on all sides; a negative value shrinks it.</summary>
    public Box Grow(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);

    /// <summary>Clips a convex polygon to the box.</summary>
    /// <param name="corners">The first <paramref name="count"/> are the polygon. Needs room for four more.</param>
    /// <returns>The number of corners left; 0 if the polygon is outside.</returns>
    public int Clip(Span<Vector2> corners, int count)
    {
        Span<Vector2> uncut = stackalloc Vector2[corners.Length];
        for (var side = 0; side < 4 && count > 0; side++)
        {
            corners[..count].CopyTo(uncut);
            var last = uncut[count - 1];
            var (lastInside, kept) = (InsideOf(side, last), 0);
            foreach (var corner in uncut[..count])
            {
                var inside = InsideOf(side, corner);
                if (inside >= 0 != lastInside >= 0) corners[kept++] = Vector2.Lerp(last, corner, lastInside / (lastInside - inside));
                if (inside >= 0) corners[kept++] = corner;
                (last, lastInside) = (corner, inside);
            }
            count = kept;
        }
        return count;
    }

    /// <summary>Returns how far the point is inside of a side, or a negative number.</summary>
    private float InsideOf(int side, Vector2 point) => side switch
    {
        0 => point.X - Left,
        1 => Right - point.X,
        2 => point.Y - Bottom,
        _ => Top - point.Y,
    };
}
