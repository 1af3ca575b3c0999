using System.Numerics;

namespace QV;

/// <summary>
/// A square grid of blocks, each made of small squares ("pins") with corners of their own, so that every block can show
/// another part of a picture. Corners are counted column by column, from the lower left.
/// </summary>
public sealed class PinMeshData
{
    private const int kVertsPerPin = 2;

    /// <summary>Pins in a row, and in a column.</summary>
    public int Size { get; }

    /// <summary>Blocks along an edge of the grid, and pins along an edge of a block.</summary>
    public int Columns { get; }
    public int PinsPerColumn { get; }

    /// <summary>The edge of a pin.</summary>
    public float PinSize { get; }

    public Vector2[] Vertices { get; }

    /// <summary>Places on the picture of the front, and on that of the back.</summary>
    public Vector2[] UvColor { get; }
    public Vector2[] UvBacks { get; }

    public ushort[] Triangles { get; }

    private int Side => kVertsPerPin * Size;

    /// <param name="pinSizeOverride">0 for a grid that fills a square of one unit.</param>
    public PinMeshData(int numColumns, int numPinsPerColumn, float pinSizeOverride = 0)
    {
        (Columns, PinsPerColumn, Size) = (numColumns, numPinsPerColumn, numColumns * numPinsPerColumn);
        PinSize = pinSizeOverride > 0 ? pinSizeOverride : 1f / Size;
        Vertices = new Vector2[Side * Side];
        (UvColor, UvBacks) = (new Vector2[Vertices.Length], new Vector2[Vertices.Length]);
        for (var i = 0; i < Vertices.Length; i++) Vertices[i] = new Vector2((i / Side + 1) / 2, (i % Side + 1) / 2) * PinSize;
        Triangles = MakeTriangles();
    }

    public PinMeshData(PinMeshData other)
    {
        (Columns, PinsPerColumn, Size, PinSize) = (other.Columns, other.PinsPerColumn, other.Size, other.PinSize);
        (Vertices, UvColor, UvBacks, Triangles) = ([.. other.Vertices], [.. other.UvColor], [.. other.UvBacks], [.. other.Triangles]);
    }

    public void SetGemColorTexCoords(int colX, int colY, Vector2 bottomLeft, Vector2 topRight) => SetUV(UvColor, colX, colY, bottomLeft, topRight);

    public void SetUVBack(int colX, int colY, Vector2 bottomLeft, Vector2 topRight) => SetUV(UvBacks, colX, colY, bottomLeft, topRight);

    public Vector2 GetBottomLeftPoint(int colX, int colY) =>
        FirstOf(colX, colY) is var index && index < Vertices.Length ? Vertices[index] : Vector2.Zero;

    /// <summary>Maps a part of the picture to a block.</summary>
    private void SetUV(Vector2[] destination, int colX, int colY, Vector2 bottomLeft, Vector2 topRight)
    {
        if (colX >= Columns || colY >= Columns || PinsPerColumn < 1) return;
        var step = (topRight - bottomLeft) / PinsPerColumn;
        for (var a = 0; a < kVertsPerPin * PinsPerColumn; a++)
            for (var b = 0; b < kVertsPerPin * PinsPerColumn; b++)
                destination[FirstOf(colX, colY) + a * Side + b] = bottomLeft + step * new Vector2((a + 1) / 2, (b + 1) / 2);
    }

    private int FirstOf(int colX, int colY) => kVertsPerPin * PinsPerColumn * (colY + Side * colX);

    /// <summary>Two for every pair of neighbouring corners, also between pins, where they have no area.</summary>
    private ushort[] MakeTriangles()
    {
        var triangles = new List<ushort>(6 * (Side - 1) * (Side - 1));
        for (var x = 1; x < Side; x++)
        {
            for (var y = 0; y < Side - 1; y++)
            {
                var (before, here) = ((ushort)((x - 1) * Side + y), (ushort)(x * Side + y));
                triangles.AddRange([before, (ushort)(before + 1), here, (ushort)(before + 1), (ushort)(here + 1), here]);
            }
        }
        return [.. triangles];
    }
}
