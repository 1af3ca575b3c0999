using System.Numerics;

namespace Vantorial.Engine;

/// <summary>A particle, in the local space of its system.</summary>
public struct Particle
{
    public Vector2 Position;

    /// <summary>In units per second.</summary>
    public Vector2 Velocity;

    /// <summary>The rotation in degrees counter-clockwise, and its change per second.</summary>
    public float Turn, Spin;

    public float Size;
    public Color Color;

    /// <summary>The remaining lifetime in seconds. Set it to 0 to remove the particle in the next frame.</summary>
    public float Remaining;

    public float Lifetime;
}
