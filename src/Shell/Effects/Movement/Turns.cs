using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Helpers for rotations.</summary>
public static class Turns
{
    /// <summary>In degrees, applied in the order Z, X, Y.</summary>
    public static Quaternion FromEuler(Vector3 degrees) => Quaternion.CreateFromYawPitchRoll(
        float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z));

    /// <summary>
    /// Returns the rotation whose forward axis is the given one and whose up axis is as close as possible to the
    /// given one.
    /// </summary>
    public static Quaternion Looking(Vector3 forward, Vector3 up)
    {
        if (forward.LengthSquared() < 1e-12f) return Quaternion.Identity;
        var z = Vector3.Normalize(forward);
        var side = Vector3.Cross(up, z);
        // If forward and up are parallel, any perpendicular axis will do.
        if (side.LengthSquared() < 1e-12f) side = Vector3.Cross(MathF.Abs(z.Y) < 0.9f ? Vector3.UnitY : -Vector3.UnitZ, z);
        var x = Vector3.Normalize(side);
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>Rotates the transform so that its Z axis points at a position.</summary>
    public static void LookAt(this Transform transform, Vector3 place, Vector3 up) => transform.Rotation = Looking(place - transform.Position, up);

    /// <summary>Returns the object's Z axis in world coordinates.</summary>
    public static Vector3 Forward(this Transform transform) => Vector3.Transform(Vector3.UnitZ, transform.Rotation);

    /// <summary>Returns the object's Y axis in world coordinates.</summary>
    public static Vector3 Up(this Transform transform) => Vector3.Transform(Vector3.UnitY, transform.Rotation);

    /// <summary>Whether both are equal except for rounding errors.</summary>
    public static bool IsNear(this Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;

    /// <inheritdoc cref="IsNear(Vector3, Vector3)"/>
    public static bool IsNear(this Quaternion a, Quaternion b) => MathF.Abs(Quaternion.Dot(a, b)) > 1 - 1e-6f;
}
