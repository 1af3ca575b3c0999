using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Draws triangles with a texture, with vertex colours, or both. Call <see cref="Changed()"/> after changing the
/// content of its arrays.
/// </summary>
public class Mesh : Drawable
{
    private Vector2[] _vertices = [];
    private Box? _bounds;
    private (float Front, float Back) _depth;

    [Set] public Picture? Picture { get; set; }

    /// <summary>The vertices in local space.</summary>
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

    /// <summary>The distance of each vertex behind the object's plane. Empty if all are in the plane.</summary>
    [Set] public float[] Depths { get; set; } = [];

    /// <summary>The texture coordinates from 0 to 1, Y up.</summary>
    [Set] public Vector2[] Uv { get; set; } = [];

    /// <summary>The colour of each vertex, or empty.</summary>
    [Set] public Color[] Colors { get; set; } = [];

    /// <summary>Three vertex indexes per triangle. Empty if the vertices are already in order.</summary>
    [Set] public ushort[] Triangles { get; set; } = [];

    /// <summary>The number of vertices in use.</summary>
    public int VertexCount { get; private set; }

    /// <summary>The number of indexes in use in <see cref="Triangles"/>; negative for all.</summary>
    public int IndexCount { get; private set; } = -1;

    public override Picture? ShownPicture => Picture;

    /// <summary>The bounding box of all vertices.</summary>
    public override Box Bounds => _bounds ??= Measure();

    internal override (float Front, float Back) Depth
    {
        get
        {
            _bounds ??= Measure();
            return _depth;
        }
    }

    /// <summary>Must be called after changes to the vertices.</summary>
    public void Changed() => Changed(_vertices.Length, -1);

    /// <summary>Like <see cref="Changed()"/>, for reused arrays of which only the first part is valid.</summary>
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
