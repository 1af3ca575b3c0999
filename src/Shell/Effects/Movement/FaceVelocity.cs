using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Rotates its object to face its direction of movement.</summary>
public sealed class FaceVelocity : Component, ILateUpdate
{
    private Vector3 _lastPosition;

    /// <summary>Degrees to add, for artwork that faces another direction.</summary>
    [Set] public Vector3 ZeroFace { get; set; }

    /// <summary>Whether to set the local rotation instead of the world rotation.</summary>
    [Set] public bool LocalZero { get; set; }

    /// <summary>Runs after all movement of the frame.</summary>
    public void LateUpdate() => UpdateFacing();

    public void UpdateFacing()
    {
        // While the game is paused there is no velocity.
        if (Clock.Delta == 0) return;
        var movement = Transform.Position - _lastPosition;
        _lastPosition = Transform.Position;
        var facing = Turns.FromEuler(ZeroFace) * Turns.Looking(movement, Vector3.UnitY);
        if (LocalZero) Transform.LocalRotation = facing;
        else Transform.Rotation = facing;
    }

    protected override void OnEnabled() => _lastPosition = Transform.Position;
}
