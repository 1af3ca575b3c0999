using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>How a camera or a page sees the world.</summary>
/// <param name="Matrix">From the world to pixels of the target: X and Y (down) times W, the depth as Z; W is 1 where there is no perspective.</param>
/// <param name="Near">What is nearer is cut off.</param>
internal readonly record struct View(Matrix4x4 Matrix, float Near, float Far)
{
    private static readonly Box Everything = new(-1e6f, -1e6f, 2e6f, 2e6f);

    /// <summary>For pages, which have no depth.</summary>
    public static View Flat(in Matrix4x4 matrix) => new(matrix, float.MinValue, float.MaxValue);

    /// <summary>How far an object is from the viewer.</summary>
    public float DepthOf(SceneObject it) => Vector4.Transform(new Vector4(it.Transform.Matrix.Translation, 1), Matrix).Z;

    /// <summary>For something flat, whose own Z is 0 everywhere.</summary>
    public static SKMatrix ToSkia(in Matrix4x4 m) => new(m.M11, m.M21, m.M41, m.M12, m.M22, m.M42, m.M14, m.M24, m.M44);

    public static Matrix4x4 FromSkia(in SKMatrix m) => new(
        m.ScaleX, m.SkewY, 0, m.Persp0,
        m.SkewX, m.ScaleY, 0, m.Persp1,
        0, 0, 1, 0,
        m.TransX, m.TransY, 0, m.Persp2);

    /// <summary>Where a box of something flat is seen.</summary>
    /// <param name="m">From its space through this view.</param>
    /// <param name="pixels">The box around it on the target; everything, if it reaches behind the viewer.</param>
    public Sight Project(in Matrix4x4 m, Box box, out Box pixels)
    {
        if (m is not { M14: 0, M24: 0, M44: 1 }) return ProjectInPerspective(m, box, out pixels);
        var (center, half) = (box.Center, box.Size / 2);
        var width = MathF.Abs(m.M11) * half.X + MathF.Abs(m.M21) * half.Y;
        var height = MathF.Abs(m.M12) * half.X + MathF.Abs(m.M22) * half.Y;
        pixels = new(m.M11 * center.X + m.M21 * center.Y + m.M41 - width, m.M12 * center.X + m.M22 * center.Y + m.M42 - height, 2 * width, 2 * height);
        return m.M43 < Near || m.M43 > Far ? Sight.None : Sight.Whole;
    }

    /// <summary>The same for what reaches before and behind its plane.</summary>
    public Sight Project(in Matrix4x4 m, Box box, (float Front, float Back) depth, out Box pixels)
    {
        if (depth == default) return Project(m, box, out pixels);
        var front = Project(Matrix4x4.CreateTranslation(0, 0, depth.Front) * m, box, out pixels);
        var back = Project(Matrix4x4.CreateTranslation(0, 0, depth.Back) * m, box, out var behind);
        if (front == Sight.None && back == Sight.None) return Sight.None;
        pixels = front == Sight.None ? Everything : pixels.Union(behind);
        // Its triangles are cut one by one.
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
            var at = new Vector2(m.M11 * x + m.M21 * y + m.M41, m.M12 * x + m.M22 * y + m.M42) / w;
            (min, max) = (Vector2.Min(min, at), Vector2.Max(max, at));
        }
        // Where it leaves through the near plane, its corners don't tell how far it reaches.
        pixels = behind > 0 ? Everything : Box.Between(min, max);
        return behind == 4 || far == 4 ? Sight.None : behind > 0 ? Sight.Cut : Sight.Whole;
    }
}
