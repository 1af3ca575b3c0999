using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Adds a slight hand-held shake to a camera, on top of its animation.</summary>
public sealed class SteadyCam : Component, ILateUpdate
{
    private const float Damping = 0.15f;

    public float ShakeIntensity { get; set; } = 0.002f;

    public void LateUpdate()
    {
        if (ShakeIntensity <= 0 || Object.GetBelow<Animator>() is not { } animator) return;
        var (x, y, z, w) = (Tremble(), Tremble(), Tremble(), Tremble());
        Transform.Rotation = Quaternion.Normalize(animator.RootRotation + new Quaternion(x, y, z, w));
    }

    private float Tremble() => (2 * World.Random.NextSingle() - 1) * ShakeIntensity * Damping;
}
