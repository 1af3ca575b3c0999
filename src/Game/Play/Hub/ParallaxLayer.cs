using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Moves along with the main layer of the <see cref="ParallaxRoot"/> above it: 1 follows it, 0 stays, less than 0 goes the other way.</summary>
public sealed class ParallaxLayer : Component
{
    [Set] public float ParallaxFactor { get; set; }

    public void Move(Vector3 delta) => Transform.LocalPosition += delta * ParallaxFactor;
}
