using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Turns its object to where it is moving.</summary>
public sealed class FaceVelocity : Component, ILateUpdate
{
    private Vector3 _lastPosition;

    /// <summary>Degrees that are added, for what is drawn facing elsewhere.</summary>
    [Set] public Vector3 ZeroFace { get; set; }

    /// <summary>The turn counts within the parent, not in the world.</summary>
    [Set] public bool LocalZero { get; set; }

    /// <summary>After all that moves has moved.</summary>
    public void LateUpdate() => UpdateFacing();

    public void UpdateFacing()
    {
        // While the game stands still, nothing has a direction.
        if (Clock.Delta == 0) return;
        var way = Transform.Position - _lastPosition;
        _lastPosition = Transform.Position;
        var facing = Turns.FromEuler(ZeroFace) * Turns.Looking(way, Vector3.UnitY);
        if (LocalZero) Transform.LocalRotation = facing;
        else Transform.Rotation = facing;
    }

    protected override void OnEnabled() => _lastPosition = Transform.Position;
}
