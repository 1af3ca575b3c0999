using System.Numerics;

namespace Vantorial.Engine;

/// <summary>An axis-aligned box in 3D, given by its centre and half sizes.</summary>
public readonly record struct Box3(Vector3 Center, Vector3 Extents)
{
    public Vector3 Min => Center - Extents;
    public Vector3 Max => Center + Extents;
    public Vector3 Size => Extents * 2;

    public static Box3 Between(Vector3 a, Vector3 b) => new((a + b) / 2, Vector3.Abs(b - a) / 2);

    public Box3 Union(in Box3 other) => Between(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));
}
