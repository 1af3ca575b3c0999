using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Draws a ribbon between two objects, facing the camera, in the mesh beside it. It is rebuilt when an end moves.
/// </summary>
public sealed class MeshGeneratorAB : Component, ILateUpdate
{
    /// <summary>Limited by the 16-bit vertex indices.</summary>
    private const int MaxSegments = ushort.MaxValue / 2 - 1;

    private readonly MeshStrip _strip = new();
    private Mesh _mesh = null!;
    private Vector3 _inA, _inB;
    private (float Width, float Subdivide) _built;

    [Set] public Transform? FromA { get; set; }
    [Set] public Transform? ToB { get; set; }

    /// <summary>In segments: the width is this number of segment lengths.</summary>
    [Set] public float Width { get; set; } = 1;

    /// <summary>The length of a segment, in units.</summary>
    [Set] public float Subdivide { get; set; } = 1;

    /// <summary>
    /// The camera that the ribbon faces. By default the first camera that renders it; on a page, the viewer.
    /// </summary>
    [Set] public Camera? FaceCamera { get; set; }

    /// <summary>Runs after all movement of the frame.</summary>
    public void LateUpdate()
    {
        if (!FromA.IsAlive() || !ToB.IsAlive()) return;
        var (a, b) = (Seen(FromA.Position), Seen(ToB.Position));
        if (a.IsNear(_inA) && b.IsNear(_inB) && _built == (Width, Subdivide)) return;
        (_inA, _inB, _built) = (a, b, (Width, Subdivide));
        UpdateMesh();
    }

    public void UpdateMesh()
    {
        if (!FromA.IsAlive() || !ToB.IsAlive() || Subdivide <= 0) return;
        var (a, b) = (FromA.Position, ToB.Position);
        var length = Vector3.Distance(a, b);
        if (length == 0) return;
        var segments = Math.Min((int)MathF.Ceiling(length / Subdivide), MaxSegments);
        var toViewer = FaceCamera.IsAlive() ? FaceCamera.Transform.Position - (a + b) / 2 : -Vector3.UnitZ;
        var across = Vector3.Cross(a - b, toViewer);
        if (across.LengthSquared() == 0) return;
        var side = Vector3.Normalize(across) * (Width * Subdivide / 2);
        _strip.Begin(segments + 1);
        for (var i = 0; i <= segments; i++)
        {
            var part = i == segments ? 1 : Subdivide * i / length;
            var point = Vector3.Lerp(a, b, part);
            _strip.SetRow(i, Transform.ToLocal(point + side), Transform.ToLocal(point - side), part);
        }
        _strip.Show(_mesh);
    }

    protected override void OnCreated() => _mesh = Object.GetOrAdd<Mesh>();

    protected override void OnEnabled()
    {
        if (!FaceCamera.IsAlive()) FaceCamera = FindCamera();
        // The ends may have moved while it was disabled.
        _built = default;
    }

    private Vector3 Seen(Vector3 world) => FaceCamera.IsAlive() ? FaceCamera.Transform.ToLocal(world) : world;

    private Camera? FindCamera() => Object.GetAbove<Canvas>() is { InWorld: false } page
        ? page.Camera
        : World.FindByTag("MainCamera")?.Get<Camera>() ?? Object.Scene.Root.GetBelow<Camera>();
}
