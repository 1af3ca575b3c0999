using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps its object facing a direction or another object.</summary>
public sealed class AlwaysFace : Component, IUpdate
{
    private (Vector3 Face, Vector3 Up, Transform? Target) _settings;
    private Vector3 _position, _targetPosition;
    private Quaternion _rotation;

    [Set] public Transform? Target { get; set; }

    /// <summary>The direction to face or, with a target, a point in the target's local coordinates.</summary>
    [Set] public Vector3 Face { get; set; } = -Vector3.UnitY;
    [Set] public Vector3 Up { get; set; } = Vector3.UnitZ;

    /// <summary>Whether to rotate by another 180 degrees around each axis.</summary>
    [Set] public bool MirrorX { get; set; }
    [Set] public bool MirrorY { get; set; }
    [Set] public bool MirrorZ { get; set; }

    public void Update() => FixTransform();

    public void FixTransform()
    {
        var target = Target.Live();
        var hasMoved = target is not null && !(Transform.Position.IsNear(_position) && target.Position.IsNear(_targetPosition));
        if (!hasMoved && Transform.Rotation.IsNear(_rotation) && _settings == (Face, Up, target)) return;
        Transform.LookAt(target?.ToWorld(Face) ?? Transform.Position + Face, Up);
        Transform.LocalRotation *= Turns.FromEuler(new(MirrorX ? 180 : 0, MirrorY ? 180 : 0, MirrorZ ? 180 : 0));
        _settings = (Face, Up, target);
        _rotation = Transform.Rotation;
        _position = Transform.Position;
        _targetPosition = target?.Position ?? default;
    }
}
