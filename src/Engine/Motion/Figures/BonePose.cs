using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// The transform of a bone relative to its rest pose: rotation in degrees counter-clockwise, translation in units,
/// scale as a factor.
/// </summary>
internal readonly record struct BonePose(float Turn, Vector2 Move, Vector2 Size)
{
    public static readonly BonePose Rest = new(0, Vector2.Zero, Vector2.One);

    /// <summary>Blends two poses. Rotations take the shortest way, so that full turns don't unwind between animations.</summary>
    public static BonePose Mix(in BonePose from, in BonePose to, float part) => new(
        to.Turn + MathF.IEEERemainder(from.Turn - to.Turn, 360) * (1 - part),
        Vector2.Lerp(from.Move, to.Move, part),
        Vector2.Lerp(from.Size, to.Size, part));

    /// <summary>Returns the transform from the bone's rest position to its current one, relative to the parent.</summary>
    public Matrix3x2 Matrix(Vector2 joint)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Turn));
        float a = cos * Size.X, b = sin * Size.X, c = -sin * Size.Y, d = cos * Size.Y;
        var point = joint + Move;
        return new(a, b, c, d, point.X - a * joint.X - c * joint.Y, point.Y - b * joint.X - d * joint.Y);
    }
}
