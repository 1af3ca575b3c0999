namespace QV.Config;

public partial class BoardShape : IConfigSetup
{
    /// <summary>The row width of stored patterns, independent of the board.</summary>
    public const int ShapeBitmapWidth = 16;

    private int[] _sortPriority = [];

    /// <summary>The width of the board for which the priorities were calculated.</summary>
    public int BoardWidth { get; private set; }

    public int BoardHeight { get; private set; }
    public BitField128 Bitmap { get; private set; }

    public void Setup(Data data)
    {
        (BoardWidth, BoardHeight) = (data.Board.Columns, data.Board.Rows);
        Bitmap = default;
        _sortPriority = new int[BoardWidth * BoardHeight];
        for (var i = 0; i < Coords.Count; i++)
        {
            var (x, y) = (Coords[i].X, Coords[i].Y);
            if (x < 0 || y is < 0 or >= BitField128.Capacity / ShapeBitmapWidth)
                throw new ArgumentOutOfRangeException(nameof(data), $"the shape {BoardShapeID} has the tile {x},{y}; there is room for 16 columns and 8 rows");
            Bitmap |= BitField128.MaskCoord(ShapeBitmapWidth, x, y);
            if (x < BoardWidth && y < BoardHeight) _sortPriority[x + y * BoardWidth] = i;
        }
    }

    /// <summary>Returns the shape with its pivot on that tile, clipped to the board.</summary>
    public BitField128 MaskForBoard(IGemGrid board, BoardCoord atCoord) =>
        Bitmap.Remap(ShapeBitmapWidth, board.NumCols, board.NumRows, atCoord.X - Pivot.X, atCoord.Y - Pivot.Y);

    /// <summary>
    /// Returns the search priority of a tile; lower values come first. Tiles that the shape doesn't list have the
    /// highest priority.
    /// </summary>
    public int SortPriority(BoardCoord coord) => _sortPriority[coord.X + BoardWidth * coord.Y];
}
