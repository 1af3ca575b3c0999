using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Draws a ribbon along a Catmull-Rom curve through four objects, in the mesh beside it. The rotations and scales of
/// the objects are interpolated along the ribbon.
/// </summary>
public sealed class MeshGeneratorCatmullRom : Component, ILateUpdate
{
    /// <summary>Limited by the 16-bit vertex indices.</summary>
    private const int MaxCorners = ushort.MaxValue;

    private Mesh _mesh = null!;
    private (int T, int X, bool Mirror) _allocated;
    private Vector2[] _verts = [], _uvs = [];
    private float[] _depths = [];
    private ushort[] _tris = [];

    private (Vector3 P0, Vector3 P1, Vector3 P2, Vector3 P3) _p;
    private (Quaternion R0, Quaternion R1, Quaternion R2, Quaternion R3) _r;
    private (Vector3 S0, Vector3 S1, Vector3 S2, Vector3 S3) _s;

    [Set] public Transform? P0 { get; set; }
    [Set] public Transform? P1 { get; set; }
    [Set] public Transform? P2 { get; set; }
    [Set] public Transform? P3 { get; set; }

    /// <summary>Steps along the curve.</summary>
    [Set] public int SubdivideT { get; set; } = 15;

    /// <summary>Quads on each side of the curve.</summary>
    [Set] public int SubdivideX { get; set; } = 3;

    /// <summary>The offset from the curve to the ribbon's edge, before rotation and scale.</summary>
    [Set] public Vector3 Rib { get; set; } = Vector3.UnitX;

    /// <summary>Whether the ribbon extends to both sides of the curve.</summary>
    [Set] public bool Mirror { get; set; } = true;

    /// <summary>Whether cross-sections rotate with the direction of the curve.</summary>
    [Set] public bool FollowPath { get; set; }

    [Set] public bool UpdateOnUpdate { get; set; }

    /// <summary>Whether the scales differ along the curve, and by which axes.</summary>
    public SizeLock LockScale { get; private set; }

    /// <summary>Runs after all movement of the frame.</summary>
    public void LateUpdate()
    {
        if (UpdateOnUpdate) GenerateGeo();
    }

    /// <summary>No-op while one of the four objects is missing. Subdivisions that are too fine are corrected.</summary>
    public void GenerateGeo()
    {
        if (SubdivideT < 1 || SubdivideX < 1 || !P0.IsAlive() || !P1.IsAlive() || !P2.IsAlive() || !P3.IsAlive()) return;
        var sides = Mirror ? 2 : 1;
        // There are always at least two rows.
        SubdivideX = Math.Min(SubdivideX, (MaxCorners / 2 - 1) / sides);
        SubdivideT = Math.Min(SubdivideT, MaxCorners / (1 + sides * SubdivideX) - 1);
        UpdateArraySizes();
        CacheValues();
        for (var i = 0; i <= SubdivideT; i++) SetRow(i, (float)i / SubdivideT);
        if (_mesh.Vertices != _verts)
        {
            _mesh.Vertices = _verts;
            _mesh.Uv = _uvs;
            _mesh.Depths = _depths;
            _mesh.Triangles = _tris;
        }
        _mesh.Changed();
    }

    /// <param name="t">From 0 to 1, as in all methods about the curve.</param>
    public Vector3 CRPointAt(float t) => t switch
    {
        0 => _p.P0,
        1 => _p.P3,
        _ => Vector3.Lerp(Before(t), Behind(t), t),
    };

    public Vector3 CRTangentAt(float t) => t switch
    {
        0 => P0!.Up(),
        1 => P3!.Up(),
        _ => Vector3.Normalize(Behind(t) - Before(t)),
    };

    public Vector3 CRNormalAt(float t) => t switch
    {
        0 => P0!.Up(),
        1 => P3!.Up(),
        _ => Vector3.Normalize(Vector3.Cross(Vector3.Lerp(_p.P1, _p.P2, t) - Before(t), Behind(t) - Before(t))),
    };

    public Quaternion CRRotationAt(float t)
    {
        if (t == 0) return _r.R0;
        if (t == 1) return _r.R3;
        var middle = Quaternion.Lerp(_r.R1, _r.R2, t);
        var turn = Quaternion.Lerp(
            Quaternion.Lerp(Quaternion.Lerp(_r.R0, _r.R1, t), middle, t),
            Quaternion.Lerp(middle, Quaternion.Lerp(_r.R2, _r.R3, t), t), t);
        return FollowPath ? Turns.Looking(CRTangentAt(t), CRNormalAt(t)) * turn : turn;
    }

    public Vector3 CRScaleAt(float t)
    {
        if (t == 0 || LockScale == SizeLock.AllEqual) return _s.S0;
        if (t == 1) return _s.S3;
        var middle = Vector3.Lerp(_s.S1, _s.S2, t);
        if (LockScale == SizeLock.EqualPairs) return middle;
        return Vector3.Lerp(
            Vector3.Lerp(Vector3.Lerp(_s.S0, _s.S1, t), middle, t),
            Vector3.Lerp(middle, Vector3.Lerp(_s.S2, _s.S3, t), t), t);
    }

    protected override void OnCreated() => _mesh = Object.GetOrAdd<Mesh>();

    protected override void OnFirstFrame() => GenerateGeo();

    private Vector3 Before(float t) => Vector3.Lerp(Vector3.Lerp(_p.P0, _p.P1, t), Vector3.Lerp(_p.P1, _p.P2, t), t);

    private Vector3 Behind(float t) => Vector3.Lerp(Vector3.Lerp(_p.P1, _p.P2, t), Vector3.Lerp(_p.P2, _p.P3, t), t);

    private void CacheValues()
    {
        _p = (P0!.Position, P1!.Position, P2!.Position, P3!.Position);
        _r = (P0.Rotation, P1.Rotation, P2.Rotation, P3.Rotation);
        _s = (P0.LocalScale, P1.LocalScale, P2.LocalScale, P3.LocalScale);
        var pairs = _s.S0.IsNear(_s.S1) && _s.S2.IsNear(_s.S3);
        LockScale = !pairs ? SizeLock.None : _s.S1.IsNear(_s.S2) ? SizeLock.AllEqual : SizeLock.EqualPairs;
    }

    /// <summary>The triangles depend only on the subdivisions, so only the vertices are updated each frame.</summary>
    private void UpdateArraySizes()
    {
        if (_allocated == (SubdivideT, SubdivideX, Mirror)) return;
        _allocated = (SubdivideT, SubdivideX, Mirror);
        var wide = Mirror ? 2 * SubdivideX : SubdivideX;
        var corners = (SubdivideT + 1) * (1 + wide);
        _verts = new Vector2[corners];
        _uvs = new Vector2[corners];
        _depths = new float[corners];
        _tris = new ushort[wide * (3 * SubdivideT + 3)];

        var segments = new RibbonSegment[SubdivideT];
        for (var i = 0; i < segments.Length; i++) segments[i] = new(SubdivideX, Mirror, 1 + wide, i * (1 + wide));
        var n = 0;
        segments[0].AddBaseCaps(_tris, ref n);
        for (var i = 0; i < segments.Length; i++)
            segments[i].AddStripTris(_tris, ref n, parity: i % 2 == 1, i + 1 < segments.Length ? segments[i + 1] : null);
    }

    private void SetRow(int row, float t)
    {
        var (turn, point) = (CRRotationAt(t), CRPointAt(t));
        var rib = Rib * CRScaleAt(t);
        var first = row * (1 + (Mirror ? 2 : 1) * SubdivideX);
        var (start, onCurve) = (Transform.ToLocal(point), new Vector2(t, Mirror ? 0.5f : 0));
        Set(first, start, onCurve);
        SetSide(first, start, Transform.ToLocal(point + Vector3.Transform(rib, turn)), onCurve, new(t, 1));
        // On the mirrored side only the width is used.
        if (Mirror) SetSide(first + SubdivideX, start, Transform.ToLocal(point + Vector3.Transform(new(-rib.X, 0, 0), turn)), onCurve, new(t, 0));
    }

    private void SetSide(int before, Vector3 start, Vector3 end, Vector2 onCurve, Vector2 onEdge)
    {
        for (var j = 1; j <= SubdivideX; j++)
        {
            var part = (float)j / SubdivideX;
            Set(before + j, Vector3.Lerp(start, end, part), Vector2.Lerp(onCurve, onEdge, part));
        }
    }

    private void Set(int corner, Vector3 point, Vector2 uv) => (_verts[corner], _depths[corner], _uvs[corner]) = (point.XY(), point.Z, uv);

    public enum SizeLock { None, AllEqual, EqualPairs }
}
