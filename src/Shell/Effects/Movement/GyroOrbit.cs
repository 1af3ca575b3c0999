using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Tilts its object slightly when the player tilts the device, for a parallax effect.</summary>
public class GyroOrbit : Component, IUpdate
{
    private Vector3 _gimbal;

    [Set] public bool Gyro { get; set; } = true;

    /// <summary>The maximum angle around each axis, in degrees.</summary>
    [Set] public Vector3 OrbitRange { get; set; } = new(15, 10, 1);

    /// <summary>The factor between the device's rotation and the object's.</summary>
    [Set] public Vector3 OrbitCoefficients { get; set; } = new(0.1f);

    /// <summary>The damping factor for rotation away from the centre. Rotation back is not damped.</summary>
    [Set] public Vector3 OrbitDegrade { get; set; } = new(0.5f, 0.5f, 0.1f);

    public virtual void Update() => Transform.Rotation = FollowDevice();

    /// <param name="axis">The current angle.</param>
    /// <param name="value">Radians per second.</param>
    public float CalculateGimbal(float axis, float value, float range, float degrade)
    {
        static bool IsForward(float x) => x >= 0;
        var step = float.RadiansToDegrees(Clock.Delta * value);
        if (axis != 0 && IsForward(ClampedOrbit(step)) == IsForward(axis)) return Math.Clamp(ClampedOrbit(step * degrade + axis), -range, range);
        var angle = Math.Clamp(ClampedOrbit(step + axis), -range, range);
        return angle != 0 && IsForward(step) == IsForward(angle) ? angle * degrade : angle;
    }

    /// <summary>Without whole turns.</summary>
    public static float ClampedOrbit(float angle) => angle % 360;

    /// <summary>Returns the rotation for this frame.</summary>
    protected Quaternion FollowDevice()
    {
        if (Gyro && World.Service<Device>().Turning is { } rate)
        {
            var value = rate * OrbitCoefficients;
            _gimbal = new(
                CalculateGimbal(_gimbal.X, value.X, OrbitRange.X, OrbitDegrade.X),
                CalculateGimbal(_gimbal.Y, value.Y, OrbitRange.Y, OrbitDegrade.Y),
                CalculateGimbal(_gimbal.Z, value.Z, OrbitRange.Z, OrbitDegrade.Z));
        }
        return Turns.FromEuler(_gimbal);
    }
}
