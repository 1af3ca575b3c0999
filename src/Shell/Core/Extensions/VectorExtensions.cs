/*
 * Clamps vectors component by component. The shorter vectors are padded with zeros, go through the
 * four-component overload and lose the padding again; it clamps 0 between 0 and 0.
 */
using System.Numerics;

namespace QV;

public static class VectorExtensions
{
    public static Vector2 Clamp(this Vector2 vec, Vector2 bl, Vector2 tr) => Clamp(new Vector4(vec, 0, 0), new(bl, 0, 0), new(tr, 0, 0)).AsVector2();

    public static Vector3 Clamp(this Vector3 vec, Vector3 bl, Vector3 tr) => Clamp(new Vector4(vec, 0), new(bl, 0), new(tr, 0)).AsVector3();

    /// <summary>Returns the lower bound for values below it, otherwise at most the upper bound.</summary>
    public static Vector4 Clamp(this Vector4 vec, Vector4 bl, Vector4 tr) =>
        new(Clamp(vec.X, bl.X, tr.X), Clamp(vec.Y, bl.Y, tr.Y), Clamp(vec.Z, bl.Z, tr.Z), Clamp(vec.W, bl.W, tr.W));

    /// <summary>
    /// NaN fails both comparisons and is returned as it is.
    /// </summary>
    private static float Clamp(float value, float low, float high) => value < low ? low : value > high ? high : value;
}
