using System.Numerics;

namespace QV;

/// <summary>A tile of the board: column and row, counted from the lower left.</summary>
public readonly record struct BoardCoord(int X, int Y)
{
    /// <summary>Stands for no tile.</summary>
    public static readonly BoardCoord NullBoardCoord = new(-1, -1);

    public static BoardCoord operator +(BoardCoord a, BoardCoord b) => new(a.X + b.X, a.Y + b.Y);

    // Both parts must be so: two tiles can be neither smaller nor larger than each other.
    public static bool operator <(BoardCoord a, BoardCoord b) => a.X < b.X && a.Y < b.Y;
    public static bool operator >(BoardCoord a, BoardCoord b) => b < a;
    public static bool operator <=(BoardCoord a, BoardCoord b) => a.X <= b.X && a.Y <= b.Y;
    public static bool operator >=(BoardCoord a, BoardCoord b) => b <= a;

    public static BoardCoord FromIndex(int index, int columns) => new(index % columns, index / columns);

    public Vector3 ToVector3(float z) => new(X, Y, z);

    public bool IsNonDiagonalAdjacent(BoardCoord other) => Math.Abs(X - other.X) + Math.Abs(Y - other.Y) == 1;

    /// <summary>Diagonal neighbours and the tile itself included.</summary>
    public bool IsAdjacent(BoardCoord other) => Math.Abs(X - other.X) <= 1 && Math.Abs(Y - other.Y) <= 1;

    public static bool IsInBound(BoardCoord coord, BoardCoord bl, BoardCoord tr) => bl <= coord && coord <= tr;

    /// <summary>The tiles of the lowest and of the highest index.</summary>
    public static List<BoardCoord> BoundsFromBitmap(IGemGrid board, BitField128 bitmap) => bitmap.IsEmpty
        ? [NullBoardCoord, NullBoardCoord]
        : [FromIndex(bitmap.LowestBit(), board.NumCols), FromIndex(bitmap.HighestBit(), board.NumCols)];

    /// <summary>From the middle of the outermost tiles to that of those opposite: 0 for a single tile.</summary>
    public static Vector2 SizeFromBitmap(IGemGrid board, BitField128 bitmap)
    {
        var (least, most) = Frame(board, bitmap);
        return new(most.X - least.X, most.Y - least.Y);
    }

    /// <summary>The middle of the rectangle that holds all tiles.</summary>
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
