using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Position, rotation and scale of an object, relative to its parent. X points right, Y up, Z away from the viewer.</summary>
public class Transform : Component
{
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;
    private Vector3 _scale = Vector3.One;
    private Matrix4x4 _matrix = Matrix4x4.Identity;
    private bool _stale = true;

    [Set(Name = "position")]
    public Vector3 LocalPosition
    {
        get => _position;
        set
        {
            if (_position == value) return;
            _position = value;
            OnMoved();
            Invalidate();
        }
    }

    [Set(Name = "rotation")]
    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            if (_rotation == value) return;
            _rotation = value;
            Invalidate();
        }
    }

    [Set(Name = "scale")]
    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value) return;
            _scale = value;
            Invalidate();
        }
    }

    /// <summary>The rotation around the Z axis in degrees, counter-clockwise.</summary>
    public float Turn
    {
        get => float.RadiansToDegrees(MathF.Atan2(
            2 * (_rotation.W * _rotation.Z + _rotation.X * _rotation.Y),
            1 - 2 * (_rotation.Y * _rotation.Y + _rotation.Z * _rotation.Z)));
        set => LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(value));
    }

    /// <summary>Transforms from local to world space.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            if (!_stale) return _matrix;
            _matrix = LocalMatrix;
            if (Object.Parent is { } parent) _matrix *= parent.Transform.Matrix;
            _stale = false;
            return _matrix;
        }
    }

    /// <summary>
    /// The place in the world, to restore it under another parent. The scale is stored separately, so that a scale of 0
    /// doesn't lose the rotation. If the new parent has a scale of 0, the local values stay.
    /// </summary>
    internal (Matrix4x4 Matrix, Vector3 Shown) Pose
    {
        get
        {
            var solid = new Vector3(_scale.X == 0 ? 1 : _scale.X, _scale.Y == 0 ? 1 : _scale.Y, _scale.Z == 0 ? 1 : _scale.Z);
            var place = MatrixOf(solid);
            return (Object.Parent is { } parent ? place * parent.Transform.Matrix : place, _scale / solid);
        }
        set
        {
            var above = Object.Parent?.Transform.Matrix ?? Matrix4x4.Identity;
            if (!Matrix4x4.Invert(above, out var inverse)) return;
            if (!Matrix4x4.Decompose(value.Matrix * inverse, out var scale, out var rotation, out var position)) return;
            (LocalScale, LocalRotation, LocalPosition) = (scale * value.Shown, rotation, position);
        }
    }

    public Matrix4x4 LocalMatrix => MatrixOf(_scale);

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Object.Parent is { } parent ? parent.Transform.ToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get => Object.Parent is { } parent ? parent.Transform.Rotation * _rotation : _rotation;
        set => LocalRotation = Object.Parent is { } parent ? Quaternion.Inverse(parent.Transform.Rotation) * value : value;
    }

    /// <summary>Points the Z axis at a position in the world, without roll.</summary>
    public void LookAt(Vector3 place)
    {
        var direction = place - Position;
        Rotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(direction.X, direction.Z),
            -MathF.Atan2(direction.Y, new Vector2(direction.X, direction.Z).Length()), 0);
    }

    /// <summary>The product of the scales of this object and all its ancestors.</summary>
    public Vector3 WorldScale => Object.Parent is { } parent ? parent.Transform.WorldScale * _scale : _scale;

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, Matrix);

    /// <summary>Returns zero if an object in the tree has a scale of 0, since the matrix can't be inverted then.</summary>
    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(Matrix, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    /// <summary>Converts a point from this object's space to another object's space.</summary>
    public Vector3 ToSpaceOf(Transform other, Vector3 local) => other.ToLocal(ToWorld(local));

    /// <summary>Increases whenever this object or one of its ancestors moves.</summary>
    public int Version { get; private set; }

    internal virtual void ParentChanged() => Invalidate();

    private protected virtual void OnMoved() { }

    private Matrix4x4 MatrixOf(Vector3 scale) =>
        Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(_rotation) * Matrix4x4.CreateTranslation(_position);

    private protected void SetPositionByLayout(Vector3 position)
    {
        if (_position == position) return;
        _position = position;
        Invalidate();
    }

    private protected void Invalidate()
    {
        Version++;
        if (_stale) return;
        _stale = true;
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++) children[i].Transform.Invalidate();
    }
}
