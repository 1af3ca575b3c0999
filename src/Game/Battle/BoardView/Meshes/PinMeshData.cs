using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A square grid of blocks, each made of small squares ("pins") with their own vertices, so that every block can show
/// a different part of a picture. The vertices are stored column by column, from the lower left corner. Along each axis,
/// a pin has two of them.
/// </summary>
public sealed class PinMeshData
{
    public const int kVertsPerPin = 2;

    /// <summary>The longest edge of a grid in pins, since a mesh has 65,536 vertices at most.</summary>
    private const int LongestEdge = 128;

    /// <summary>The number of pins in a row, and in a column.</summary>
    public int SizeX { get; }
    public int SizeY { get; }

    /// <summary>The number of blocks along an edge of the grid, and of pins along an edge of a block.</summary>
    public int Columns { get; }
    public int PinsPerColumn { get; }

    /// <summary>The size of one pin.</summary>
    public Vector2 PinSize { get; }

    public Vector2[] Vertices { get; private set; } = [];

    /// <summary>The texture coordinates of the front and of the back.</summary>
    public Vector2[] UvColor { get; private set; } = [];
    public Vector2[] UvBacks { get; private set; } = [];

    public ushort[] Triangles { get; private set; } = [];

    /// <param name="pinSizeOverride">0 for a grid with a total size of one unit.</param>
    public PinMeshData(int numColumns, int numPinsPerColumn, float pinSizeOverride = 0)
    {
        (Columns, PinsPerColumn) = (numColumns, numPinsPerColumn);
        SizeX = SizeY = numColumns * numPinsPerColumn;
        if (SizeX > LongestEdge) throw new ArgumentException($"a grid of pins has {SizeX} pins along an edge; it can have {LongestEdge} at most");
        PinSize = new(pinSizeOverride > 0 ? pinSizeOverride : 1f / SizeX);
        GenerateMeshData();
    }

    public PinMeshData(PinMeshData other)
    {
        SizeX = other.SizeX;
        SizeY = other.SizeY;
        Columns = other.Columns;
        PinsPerColumn = other.PinsPerColumn;
        PinSize = other.PinSize;
        Vertices = [.. other.Vertices];
        UvColor = [.. other.UvColor];
        UvBacks = [.. other.UvBacks];
        Triangles = [.. other.Triangles];
    }

    public void SetGemColorTexCoords(int colX, int colY, Vector2 bottomLeft, Vector2 topRight) => SetUV(UvColor, colX, colY, bottomLeft, topRight);

    public void SetUVBack(int colX, int colY, Vector2 bottomLeft, Vector2 topRight) => SetUV(UvBacks, colX, colY, bottomLeft, topRight);

    /// <summary>Returns the corner of a block, or the origin if there is no such block.</summary>
    public Vector2 GetBottomLeftPoint(int colX, int colY) =>
        FirstVertOf(colX, colY) is var index && index < Vertices.Length ? Vertices[index] : Vector2.Zero;

    // --- Sizes

    public int NumVerts() => NumPoints(SizeX) * NumPoints(SizeY);
    public int NumTris() => NumTriIndices() / 3;
    public int NumTriIndices() => 6 * (NumPoints(SizeX) - 1) * (NumPoints(SizeY) - 1);

    /// <summary>Returns the number of vertices of that many pins along one axis.</summary>
    public static int NumPoints(int numPins) => kVertsPerPin * numPins;

    // --- Indexes of vertices, pins and blocks along one axis

    public static int PinToVertIndex(int pin) => kVertsPerPin * pin;
    public static int VertIndexToPin(int index) => index / kVertsPerPin;
    public int ColumnToBeginPin(int column) => column * PinsPerColumn;
    public int PinToColumn(int pin) => pin / PinsPerColumn;

    /// <summary>Returns the number of pins between the edge of the grid and a vertex. Neighbouring pins touch.</summary>
    public static int ColVertToColPin(int vert) => (vert + 1) / kVertsPerPin;

    /// <summary>Whether the vertex and both of its neighbours belong to the same block.</summary>
    public bool IsOnColumn(int vertIndex) =>
        vertIndex >= 1 && PinToColumn(VertIndexToPin(vertIndex - 1)) == PinToColumn(VertIndexToPin(vertIndex + 1));

    // --- Positions

    public static float VertIndexToPos(int index, float dimensionSize) => ColVertToColPin(index) * dimensionSize;
    public static float VertIndexToQuadCenter(int index, float dimensionSize) => (VertIndexToPin(index) + 0.5f) * dimensionSize;
    public Vector2 VertIndex2DToQuadCenter(int x, int y) => new(VertIndexToQuadCenter(x, PinSize.X), VertIndexToQuadCenter(y, PinSize.Y));

    /// <summary>Returns the centre of the vertex's block, from 0 to 1 over the whole grid. Zero for vertices at the edge of a block.</summary>
    public Vector2 VertToColumnUV(int x, int y) => IsOnColumn(x) && IsOnColumn(y)
        ? new Vector2(PinToColumn(VertIndexToPin(x - 1)) + 0.5f, PinToColumn(VertIndexToPin(y - 1)) + 0.5f) / Columns
        : Vector2.Zero;

    // --- Generation

    private void GenerateMeshData()
    {
        GenerateVerts();
        (UvColor, UvBacks) = (new Vector2[NumVerts()], new Vector2[NumVerts()]);
        GenerateTriangles();
        World.Current.Log.Info($"Generated PinMesh: {Vertices.Length} vertices; {Triangles.Length} triangles;");
    }

    private void GenerateVerts()
    {
        Vertices = new Vector2[NumVerts()];
        for (var i = 0; i < Vertices.Length; i++)
            Vertices[i] = new(VertIndexToPos(i / NumPoints(SizeY), PinSize.X), VertIndexToPos(i % NumPoints(SizeY), PinSize.Y));
    }

    /// <summary>Creates two triangles between neighbouring vertices. Those between two pins have no area.</summary>
    private void GenerateTriangles()
    {
        var triangles = new List<ushort>(NumTriIndices());
        var height = NumPoints(SizeY);
        for (var x = 1; x < NumPoints(SizeX); x++)
        {
            for (var y = 0; y < height - 1; y++)
            {
                var (previous, current) = ((ushort)((x - 1) * height + y), (ushort)(x * height + y));
                triangles.AddRange([previous, (ushort)(previous + 1), current, (ushort)(previous + 1), (ushort)(current + 1), current]);
            }
        }
        Triangles = [.. triangles];
    }

    /// <summary>Maps a part of the picture to a block.</summary>
    private void SetUV(Vector2[] destination, int colX, int colY, Vector2 bottomLeft, Vector2 topRight)
    {
        if (colX >= Columns || colY >= Columns || PinsPerColumn < 1) return;
        var (first, step) = (FirstVertOf(colX, colY), (topRight - bottomLeft) / PinsPerColumn);
        for (var x = 0; x < NumPoints(PinsPerColumn); x++)
            for (var y = 0; y < NumPoints(PinsPerColumn); y++)
                destination[first + x * NumPoints(SizeY) + y] = bottomLeft + step * new Vector2(ColVertToColPin(x), ColVertToColPin(y));
    }

    private int FirstVertOf(int colX, int colY) => PinToVertIndex(ColumnToBeginPin(colX)) * NumPoints(SizeY) + PinToVertIndex(ColumnToBeginPin(colY));
}
