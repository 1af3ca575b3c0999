using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Place, turn and size of an object, relative to its parent. X to the right, Y up, Z away from the viewer.</summary>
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

    /// <summary>The turn around the axis that points at the viewer, in degrees, counter-clockwise.</summary>
    public float Turn
    {
        get => float.RadiansToDegrees(MathF.Atan2(
            2 * (_rotation.W * _rotation.Z + _rotation.X * _rotation.Y),
            1 - 2 * (_rotation.Y * _rotation.Y + _rotation.Z * _rotation.Z)));
        set => LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(value));
    }

    /// <summary>From the object's own space to the world's.</summary>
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
    /// Where it is in the world, for taking it below another parent. What is shrunk to nothing is turned all the same: that
    /// goes separately. Below a parent that is shrunk to nothing, it keeps its own values.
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

    /// <summary>Turns its Z axis to a place in the world, and keeps upright.</summary>
    public void LookAt(Vector3 place)
    {
        var way = place - Position;
        Rotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()), 0);
    }

    /// <summary>The product of all sizes up to the top.</summary>
    public Vector3 WorldScale => Object.Parent is { } parent ? parent.Transform.WorldScale * _scale : _scale;

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, Matrix);

    /// <summary>A place in a tree that is shrunk to nothing has no local counterpart; zero is the answer then.</summary>
    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(Matrix, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    /// <summary>A point of this object's space as another object sees it.</summary>
    public Vector3 ToSpaceOf(Transform other, Vector3 local) => other.ToLocal(ToWorld(local));

    /// <summary>Counts up with every move of the object or of one above it.</summary>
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
