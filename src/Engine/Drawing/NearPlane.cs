using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Clips shapes at the near plane of a camera.</summary>
internal static class NearPlane
{
    /// <returns>The part of the box in front of the near plane, in the space of the box.</returns>
    public static SKPath Cut(Box box, in Matrix4x4 matrix, float near)
    {
        ReadOnlySpan<Vector2> corners = [box.Min, new(box.Left, box.Top), box.Max, new(box.Right, box.Bottom)];
        using var path = new SKPathBuilder();
        var isFirst = true;
        for (var i = 0; i < 4; i++)
        {
            var (from, to) = (corners[i], corners[(i + 1) % 4]);
            var (before, after) = (DepthAt(matrix, from) - near, DepthAt(matrix, to) - near);
            if (before >= 0) Add(from);
            if (before >= 0 != after >= 0) Add(Vector2.Lerp(from, to, before / (before - after)));
        }
        return path.Detach();

        void Add(Vector2 corner)
        {
            if (isFirst) path.MoveTo(corner.X, corner.Y);
            else path.LineTo(corner.X, corner.Y);
            isFirst = false;
        }
    }

    private static float DepthAt(in Matrix4x4 m, Vector2 point) => m.M14 * point.X + m.M24 * point.Y + m.M44;
}
