using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Lets an animation clip move an object between two positions that are set at run time. The clip writes four
/// numbers: an offset in local axes, and the fraction of the way from start to end.
/// </summary>
public sealed class XformAnimator : Component, IPointToPoint, ILateUpdate
{
    private Vector4 _lerpPosition, _applied;
    private int _version;

    [Set] public Vector3 Source { get; set; }
    [Set] public Vector3 Destination { get; set; }

    /// <summary>Written by clips.</summary>
    [Set(Name = "way")] public Vector4 Position { get; set; }

    /// <summary>The position between start and end, without the offset.</summary>
    public Vector3 TPosition => Source + (Destination - Source) * _lerpPosition.W;

    public Vector4 LerpPosition
    {
        get => new(Vector3.TransformNormal(Transform.Position - TPosition, Inverse), _lerpPosition.W);
        set
        {
            if (_lerpPosition == value) return;
            _lerpPosition = value;
            Place();
        }
    }

    /// <summary>Moves the object immediately, so that it is never drawn at its old position.</summary>
    public void SetStartEnd(Vector3 start, Vector3 end)
    {
        (Source, Destination) = (start, end);
        _lerpPosition = _applied = Position;
        Place();
    }

    public void LateUpdate()
    {
        if (Position != _applied)
        {
            _applied = Position;
            LerpPosition = Position;
        }
        // If other code has moved the object, that position is kept until the clip writes again.
        else if (Transform.Version == _version) Place();
    }

    private Matrix4x4 Inverse => Matrix4x4.Invert(Transform.Matrix, out var inverse) ? inverse : Matrix4x4.Identity;

    private void Place()
    {
        var position = TPosition + Vector3.TransformNormal(_lerpPosition.XYZ(), Transform.Matrix);
        if (Transform.Position != position) Transform.Position = position;
        _version = Transform.Version;
    }
}
