using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps its object upright, whatever direction it faces.</summary>
public sealed class SteerOrientation : Component, ILateUpdate
{
    [Set] public Vector3 WorldUp { get; set; } = Vector3.UnitY;

    public void LateUpdate() => Transform.Rotation = Turns.Looking(Transform.Forward(), WorldUp);
}
