using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Rotations as people say them.</summary>
public static class Turns
{
    /// <summary>Degrees: about the Z axis first, then X, then Y.</summary>
    public static Quaternion FromEuler(Vector3 degrees) => Quaternion.CreateFromYawPitchRoll(
        float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z));

    /// <summary>Forward looks there, and up comes as close to the given one as it can.</summary>
    public static Quaternion Looking(Vector3 forward, Vector3 up)
    {
        if (forward.LengthSquared() < 1e-12f) return Quaternion.Identity;
        var z = Vector3.Normalize(forward);
        var side = Vector3.Cross(up, z);
        // Straight up or down, any side will do.
        if (side.LengthSquared() < 1e-12f) side = Vector3.Cross(MathF.Abs(z.Y) < 0.9f ? Vector3.UnitY : -Vector3.UnitZ, z);
        var x = Vector3.Normalize(side);
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>Turns it so that its Z axis points at that place.</summary>
    public static void LookAt(this Transform it, Vector3 place, Vector3 up) => it.Rotation = Looking(place - it.Position, up);

    /// <summary>The object's Z axis in the world.</summary>
    public static Vector3 Forward(this Transform it) => Vector3.Transform(Vector3.UnitZ, it.Rotation);

    /// <summary>The object's Y axis in the world.</summary>
    public static Vector3 Up(this Transform it) => Vector3.Transform(Vector3.UnitY, it.Rotation);

    /// <summary>The same but for rounding.</summary>
    public static bool IsNear(this Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;

    /// <inheritdoc cref="IsNear(Vector3, Vector3)"/>
    public static bool IsNear(this Quaternion a, Quaternion b) => MathF.Abs(Quaternion.Dot(a, b)) > 1 - 1e-6f;
}
