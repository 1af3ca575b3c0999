using System.Numerics;

namespace Vantorial.Engine;

/// <summary>One particle, in the space of its system.</summary>
public struct Particle
{
    public Vector2 Position;

    /// <summary>Units in a second.</summary>
    public Vector2 Velocity;

    /// <summary>Degrees, counter-clockwise, and how many more in a second.</summary>
    public float Turn, Spin;

    public float Size;
    public Color Color;

    /// <summary>Seconds left; 0 ends it in the next frame.</summary>
    public float Remaining;

    public float Lifetime;
}
