using System.Numerics;

namespace QV;

/// <summary>The column and row of a tile, counted from the bottom left.</summary>
public readonly record struct BoardCoord(int X, int Y)
{
    /// <summary>The value for "no tile".</summary>
    public static readonly BoardCoord NullBoardCoord = new(-1, -1);

    public static BoardCoord operator +(BoardCoord a, BoardCoord b) => new(a.X + b.X, a.Y + b.Y);

    // True if both coordinates are smaller. This is not a total order: two tiles may be neither smaller nor greater
    // than each other.
    public static bool operator <(BoardCoord a, BoardCoord b) => a.X < b.X && a.Y < b.Y;
    public static bool operator >(BoardCoord a, BoardCoord b) => b < a;
    public static bool operator <=(BoardCoord a, BoardCoord b) => a.X <= b.X && a.Y <= b.Y;
    public static bool operator >=(BoardCoord a, BoardCoord b) => b <= a;

    public static BoardCoord FromIndex(int index, int columns) => new(index % columns, index / columns);

    public Vector3 ToVector3(float z) => new(X, Y, z);

    public bool IsNonDiagonalAdjacent(BoardCoord other) => Math.Abs(X - other.X) + Math.Abs(Y - other.Y) == 1;

    /// <summary>Includes diagonal neighbours and the tile itself.</summary>
    public bool IsAdjacent(BoardCoord other) => Math.Abs(X - other.X) <= 1 && Math.Abs(Y - other.Y) <= 1;

    public static bool IsInBound(BoardCoord coord, BoardCoord bl, BoardCoord tr) => bl <= coord && coord <= tr;

    /// <summary>Returns the tiles with the lowest and the highest index.</summary>
    public static List<BoardCoord> BoundsFromBitmap(IGemGrid board, BitField128 bitmap) => bitmap.IsEmpty
        ? [NullBoardCoord, NullBoardCoord]
        : [FromIndex(bitmap.LowestBit(), board.NumCols), FromIndex(bitmap.HighestBit(), board.NumCols)];

    /// <summary>Returns the distance between the centres of the outermost tiles; 0 for a single tile.</summary>
    public static Vector2 SizeFromBitmap(IGemGrid board, BitField128 bitmap)
    {
        var (least, most) = Frame(board, bitmap);
        return new(most.X - least.X, most.Y - least.Y);
    }

    /// <summary>Returns the centre of the bounding box.</summary>
    public static Vector2 CentroidFromBitmap(IGemGrid board, BitField128 bitmap)
    {
        var (least, most) = Frame(board, bitmap);
        return new((least.X + most.X) * 0.5f, (least.Y + most.Y) * 0.5f);
    }

    private static (BoardCoord Least, BoardCoord Most) Frame(IGemGrid board, BitField128 bitmap)
    {
        if (bitmap.IsEmpty) return default;
        var (left, right) = (int.MaxValue, 0);
        foreach (var index in bitmap) (left, right) = (Math.Min(left, index % board.NumCols), Math.Max(right, index % board.NumCols));
        return (new(left, bitmap.LowestBit() / board.NumCols), new(right, bitmap.HighestBit() / board.NumCols));
    }

    public override string ToString() => $"({X},{Y})";
}
