using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Draws a flat ribbon behind a moving object, in the mesh beside it. Unlike a <see cref="Trail"/> it rotates with
/// the object: for banners and sword slashes.
/// </summary>
public sealed class FlatTrail : Component, ILateUpdate
{
    private readonly MeshStrip _strip = new();
    private TrailPoint[] _spine = new TrailPoint[64];
    private int _first, _count;
    private Mesh _mesh = null!;
    private bool _wasLaidOut;

    /// <summary>The centre of each new cross-section, in local coordinates.</summary>
    [Set] public Vector3 SpawnPoint { get; set; }

    /// <summary>Half a cross-section, in local coordinates.</summary>
    [Set] public Vector3 Normal { get; set; } = Vector3.UnitX;

    /// <summary>The lifetime of a cross-section in seconds.</summary>
    [Set] public float Interval { get; set; } = 1;

    /// <summary>The maximum length in local units. Older parts are dropped.</summary>
    [Set] public float MaxDistance { get; set; } = 500;

    /// <summary>Runs after all movement of the frame.</summary>
    public void LateUpdate()
    {
        if (!_wasLaidOut && Transform is LayoutRect)
        {
            // Groups place it at the end of its first frame.
            _wasLaidOut = true;
            return;
        }
        var now = Clock.Time;
        while (_count > 1 && IsOver(Point(0), now)) (_first, _count) = ((_first + 1) % _spine.Length, _count - 1);
        var (center, half) = (Transform.ToWorld(SpawnPoint), Vector3.TransformNormal(Normal, Transform.Matrix));
        Append(new(now, center + half, center - half));
        if (_count < 2 || !Matrix4x4.Invert(Transform.Matrix, out var toLocal)) return;

        _strip.Begin(_count);
        for (var k = 0; k < _count; k++)
        {
            ref readonly var point = ref Point(k);
            _strip.SetRow(k, Vector3.Transform(point.Left, toLocal), Vector3.Transform(point.Right, toLocal), 1 - (float)k / _count);
        }
        _strip.Show(_mesh);
    }

    protected override void OnCreated() => _mesh = Object.GetOrAdd<Mesh>();

    /// <summary>Clears the trail, so that a pooled effect doesn't draw a line from its old position.</summary>
    protected override void OnDisabled()
    {
        _count = 0;
        _wasLaidOut = false;
        _mesh.Changed(0, 0);
    }

    private bool IsOver(in TrailPoint point, double now) =>
        point.Time < now - Interval || Transform.ToLocal(point.Left).LengthSquared() >= MaxDistance * MaxDistance;

    private ref readonly TrailPoint Point(int k) => ref _spine[(_first + k) % _spine.Length];

    private void Append(TrailPoint point)
    {
        if (_count == _spine.Length)
        {
            var larger = new TrailPoint[2 * _spine.Length];
            for (var k = 0; k < _count; k++) larger[k] = Point(k);
            (_spine, _first) = (larger, 0);
        }
        _spine[(_first + _count++) % _spine.Length] = point;
    }

    /// <summary>One cross-section, in world coordinates.</summary>
    private readonly record struct TrailPoint(double Time, Vector3 Left, Vector3 Right);
}
