using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Triangles with a picture, with colours, or with both. After a change within its arrays, call <see cref="Changed"/>.</summary>
public class Mesh : Drawable
{
    private Vector2[] _vertices = [];
    private Box? _bounds;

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

    /// <summary>Where each corner lies on the picture, from 0 to 1 with Y up.</summary>
    [Set] public Vector2[] Uv { get; set; } = [];

    /// <summary>One a corner, or none.</summary>
    [Set] public Color[] Colors { get; set; } = [];

    /// <summary>Three corners each; none if the corners are in order.</summary>
    [Set] public ushort[] Triangles { get; set; } = [];

    /// <summary>The box around all corners.</summary>
    public override Box Bounds => _bounds ??= Measure();

    /// <summary>The corners lie elsewhere now.</summary>
    public void Changed() => _bounds = null;

    protected internal override void Draw(Painter painter) => painter.DrawTriangles(Picture, Vertices, Uv, Colors, Triangles, Color);

    private Box Measure()
    {
        if (_vertices.Length == 0) return default;
        var (min, max) = (_vertices[0], _vertices[0]);
        foreach (var corner in _vertices) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        return Box.Between(min, max);
    }
}
