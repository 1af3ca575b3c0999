using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The corners of one square tile: lower left, upper left, lower right, upper right.</summary>
public sealed class TileMeshData
{
    public float TileSize { get; }
    public Vector2[] Vertices { get; }
    public Vector2[] Uv0 { get; } = [new(0, 0), new(0, 1), new(1, 0), new(1, 1)];
    public ushort[] Triangles { get; } = [0, 3, 2, 3, 0, 1];
    public Color[] Colors { get; } = [Color.White, Color.White, Color.White, Color.White];

    public TileMeshData(float size) => (TileSize, Vertices) = (size, [new(0, 0), new(0, size), new(size, 0), new(size, size)]);

    /// <summary>Creates a copy with an offset.</summary>
    public TileMeshData(TileMeshData other, Vector2 offset)
    {
        (TileSize, Vertices) = (other.TileSize, Array.ConvertAll(other.Vertices, corner => corner + offset));
        (Uv0, Triangles, Colors) = ([.. other.Uv0], [.. other.Triangles], [.. other.Colors]);
    }

    /// <summary>Shows that part of the picture.</summary>
    public void SetUV(Vector2 bottomLeft, Vector2 topRight)
    {
        for (var i = 0; i < Uv0.Length; i++) Uv0[i] = bottomLeft + (topRight - bottomLeft) * new Vector2(i / 2, i % 2);
    }

    public void SetColors(Color color) => Array.Fill(Colors, color);
}
