using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>The projection of a camera or page.</summary>
/// <param name="Matrix">
/// Transforms world space to target pixels. X and Y (down) must be divided by W; Z is the depth. W is 1 without
/// perspective.
/// </param>
/// <param name="Near">The near plane. Closer objects are clipped.</param>
internal readonly record struct View(Matrix4x4 Matrix, float Near, float Far)
{
    private static readonly Box Everything = new(-1e6f, -1e6f, 2e6f, 2e6f);

    /// <summary>Creates a view without depth, for pages.</summary>
    public static View Flat(in Matrix4x4 matrix) => new(matrix, float.MinValue, float.MaxValue);

    /// <summary>Returns the distance between the viewer and an object.</summary>
    public float DepthOf(SceneObject sceneObject) => Vector4.Transform(new Vector4(sceneObject.Transform.Matrix.Translation, 1), Matrix).Z;

    /// <summary>Converts the matrix for flat shapes, whose Z is 0.</summary>
    public static SKMatrix ToSkia(in Matrix4x4 m) => new(m.M11, m.M21, m.M41, m.M12, m.M22, m.M42, m.M14, m.M24, m.M44);

    public static Matrix4x4 FromSkia(in SKMatrix m) => new(
        m.ScaleX, m.SkewY, 0, m.Persp0,
        m.SkewX, m.ScaleY, 0, m.Persp1,
        0, 0, 1, 0,
        m.TransX, m.TransY, 0, m.Persp2);

    /// <summary>Projects the box of a flat shape to the target.</summary>
    /// <param name="m">The transform from the shape's space to the target.</param>
    /// <param name="pixels">The bounding box on the target. Unlimited if the shape extends behind the viewer.</param>
    public Sight Project(in Matrix4x4 m, Box box, out Box pixels)
    {
        if (m is not { M14: 0, M24: 0, M44: 1 }) return ProjectInPerspective(m, box, out pixels);
        var (center, half) = (box.Center, box.Size / 2);
        var width = MathF.Abs(m.M11) * half.X + MathF.Abs(m.M21) * half.Y;
        var height = MathF.Abs(m.M12) * half.X + MathF.Abs(m.M22) * half.Y;
        pixels = new(m.M11 * center.X + m.M21 * center.Y + m.M41 - width, m.M12 * center.X + m.M22 * center.Y + m.M42 - height, 2 * width, 2 * height);
        return m.M43 < Near || m.M43 > Far ? Sight.None : Sight.Whole;
    }

    /// <summary>Like the other overload, for shapes with depth.</summary>
    public Sight Project(in Matrix4x4 m, Box box, (float Front, float Back) depth, out Box pixels)
    {
        if (depth == default) return Project(m, box, out pixels);
        var front = Project(Matrix4x4.CreateTranslation(0, 0, depth.Front) * m, box, out pixels);
        var back = Project(Matrix4x4.CreateTranslation(0, 0, depth.Back) * m, box, out var behind);
        if (front == Sight.None && back == Sight.None) return Sight.None;
        pixels = front == Sight.None ? Everything : pixels.Union(behind);
        // Meshes with depth are clipped triangle by triangle.
        return Sight.Whole;
    }

    private Sight ProjectInPerspective(in Matrix4x4 m, Box box, out Box pixels)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        var (behind, far) = (0, 0);
        for (var i = 0; i < 4; i++)
        {
            var x = (i & 1) == 0 ? box.Left : box.Right;
            var y = (i & 2) == 0 ? box.Bottom : box.Top;
            var w = m.M14 * x + m.M24 * y + m.M44;
            if (w > Far) far++;
            if (w < Near || w <= 0)
            {
                behind++;
                continue;
            }
            var point = new Vector2(m.M11 * x + m.M21 * y + m.M41, m.M12 * x + m.M22 * y + m.M42) / w;
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }
        // If a corner is behind the near plane, the projected size can't be determined.
        pixels = behind > 0 ? Everything : Box.Between(min, max);
        return behind == 4 || far == 4 ? Sight.None : behind > 0 ? Sight.Cut : Sight.Whole;
    }
}
