using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>How a camera or a page sees the world.</summary>
/// <param name="Matrix">From the world to pixels of the target: X and Y (down) times W, the depth as Z; W is 1 where there is no perspective.</param>
/// <param name="Near">What is nearer is cut off.</param>
internal readonly record struct View(Matrix4x4 Matrix, float Near, float Far)
{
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
}
