using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Triangles with a picture, with colours, or with both. After a change within its arrays, call <see cref="Changed()"/>.
/// </summary>
public class Mesh : Drawable
{
    private Vector2[] _vertices = [];
    private Box? _bounds;
    private (float Front, float Back) _depth;

    [Set] public Picture? Picture { get; set; }

    /// <summary>The corners, in the object's own space.</summary>
    [Set]
    public Vector2[] Vertices
    {
        get => _vertices;
        set
        {
            _vertices = value;
            Changed();
        }
    }

    /// <summary>How far each corner lies behind the object's own plane; none if all lie in it.</summary>
    [Set] public float[] Depths { get; set; } = [];

    /// <summary>Where each corner lies on the picture, from 0 to 1 with Y up.</summary>
    [Set] public Vector2[] Uv { get; set; } = [];

    /// <summary>One a corner, or none.</summary>
    [Set] public Color[] Colors { get; set; } = [];

    /// <summary>Three corners each; none if the corners are in order.</summary>
    [Set] public ushort[] Triangles { get; set; } = [];

    /// <summary>So many corners are shown.</summary>
    public int VertexCount { get; private set; }

    /// <summary>So many of <see cref="Triangles"/> are used; all, if it is less than 0.</summary>
    public int IndexCount { get; private set; } = -1;

    /// <summary>The box around all corners.</summary>
    public override Box Bounds => _bounds ??= Measure();

    internal override (float Front, float Back) Depth
    {
        get
        {
            _bounds ??= Measure();
            return _depth;
        }
    }

    /// <summary>The corners lie elsewhere now.</summary>
    public void Changed() => Changed(_vertices.Length, -1);

    /// <summary>The same, for arrays that are kept and only filled up to there.</summary>
    public void Changed(int vertices, int indices) => (VertexCount, IndexCount, _bounds) = (vertices, indices, null);

    protected internal override void Draw(Painter painter) => painter.DrawTriangles(
        Picture, Used(Vertices), Used(Uv), Used(Colors), IndexCount < 0 ? Triangles : Triangles.AsSpan(0, IndexCount), Color, Used(Depths));

    private ReadOnlySpan<T> Used<T>(T[] values) => values.Length > VertexCount ? values.AsSpan(0, VertexCount) : values;

    private Box Measure()
    {
        _depth = default;
        if (VertexCount == 0) return default;
        foreach (var depth in Used(Depths)) _depth = (MathF.Min(_depth.Front, depth), MathF.Max(_depth.Back, depth));
        var (min, max) = (_vertices[0], _vertices[0]);
        foreach (var corner in Used(_vertices)) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        return Box.Between(min, max);
    }
}
