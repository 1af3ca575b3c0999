using Vantorial.Engine;

namespace QV;

/// <summary>The tiles that a critical strike hits around its gem: a square with an odd side, from the top row down.</summary>
public sealed class BoardStrikeZone : Component
{
    [Set] public bool[] Cells { get; init; } = [];

    public int DimX => GetSideLength();
    public int DimY => GetSideLength();

    public int GetSideLength() => (int)Math.Sqrt(Cells.Length);

    /// <summary>Tiles left of or below the board are <see cref="BoardCoord.NullBoardCoord"/>.</summary>
    public List<BoardCoord> GetStrikeCoords(BoardCoord centerCoord) =>
        [.. Enumerable.Range(0, Cells.Length).Where(index => Cells[index]).Select(index => IndexToBoardCoord(index, centerCoord))];

    public BoardCoord IndexToBoardCoord(int index, BoardCoord centerCoord)
    {
        if ((uint)index >= (uint)Cells.Length) return BoardCoord.NullBoardCoord;
        var side = GetSideLength();
        var coord = centerCoord + new BoardCoord(index % side - side / 2, side - 1 - side / 2 - index / side);
        return coord.X < 0 || coord.Y < 0 ? BoardCoord.NullBoardCoord : coord;
    }
}
