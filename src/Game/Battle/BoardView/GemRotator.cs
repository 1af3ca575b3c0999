/*
 * Gives its object a random angle about Z on creation, then turns it in Update by speed times
 * frame time, so the spin doesn't depend on the frame rate.
 */
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Spins its object, from a random angle.</summary>
public sealed class GemRotator : Component, IUpdate
{
    /// <summary>In degrees per second.</summary>
    [Set] public float RotateSpeedX { get; set; } = 1;
    [Set] public float RotateSpeedY { get; set; } = 1;
    [Set] public float RotateSpeedZ { get; set; } = 1;

    /// <summary>
    /// Multiplying on the right turns the object about its own axes.
    /// </summary>
    public void Update() =>
        Transform.LocalRotation *= Rotation(new Vector3(RotateSpeedX, RotateSpeedY, RotateSpeedZ) * Clock.Delta);

    protected override void OnCreated() => Transform.LocalRotation = Rotation(new(0, 0, World.Random.NextSingle() * 360));

    private static Quaternion Rotation(Vector3 degrees)
    {
        var angles = degrees * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);
    }
}
