using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A strip of rows with two vertices each, written into a mesh. Its arrays are reused, so updating it every frame
/// doesn't allocate.
/// </summary>
internal sealed class MeshStrip
{
    private Vector2[] _corners = [], _uv = [];
    private float[] _depths = [];
    private ushort[] _triangles = [];

    public int Rows { get; private set; }

    /// <summary>
    /// Reserves space for the given number of rows. Existing rows are lost if the arrays have to grow.
    /// </summary>
    public void Begin(int rows)
    {
        Rows = rows;
        if (_corners.Length >= 2 * rows) return;
        var room = (int)BitOperations.RoundUpToPowerOf2((uint)rows);
        _corners = new Vector2[2 * room];
        _uv = new Vector2[2 * room];
        _depths = new float[2 * room];
        _triangles = new ushort[6 * room];
        ReadOnlySpan<int> steps = [0, 1, 2, 2, 1, 3];
        for (var i = 0; i < _triangles.Length; i++) _triangles[i] = (ushort)(i / 6 * 2 + steps[i % 6]);
    }

    /// <param name="u">The horizontal texture coordinate.</param>
    public void SetRow(int row, Vector3 left, Vector3 right, float u)
    {
        (_corners[2 * row], _corners[2 * row + 1]) = (left.XY(), right.XY());
        (_depths[2 * row], _depths[2 * row + 1]) = (left.Z, right.Z);
        (_uv[2 * row], _uv[2 * row + 1]) = (new(u, 1), new(u, 0));
    }

    public void Show(Mesh mesh)
    {
        if (mesh.Vertices != _corners)
        {
            mesh.Vertices = _corners;
            mesh.Uv = _uv;
            mesh.Depths = _depths;
            mesh.Triangles = _triangles;
        }
        mesh.Changed(2 * Rows, 6 * (Rows - 1));
    }
}
