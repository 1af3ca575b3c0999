using QV.Config;

namespace QV;

public enum SwapDir
{
    None = 0,
    Right = 1,
    UpRight = 2,
    Up = 3,
    UpLeft = 4,
    Left = 5,
    DownLeft = 6,
    Down = 7,
    DownRight = 8,
}

/// <summary>The allowed directions of moves.</summary>
public static class SwapDirs
{
    private static readonly SwapDir[] HorizontalMoves = [SwapDir.Right, SwapDir.Left];
    private static readonly SwapDir[] VerticalMoves = [SwapDir.Down, SwapDir.Up];
    private static readonly SwapDir[] CardinalMoves = [SwapDir.Right, SwapDir.Down, SwapDir.Left, SwapDir.Up];
    private static readonly SwapDir[] DiagonalMoves = [SwapDir.DownRight, SwapDir.DownLeft, SwapDir.UpLeft, SwapDir.UpRight];

    private static readonly SwapDir[] EightWayMoves =
        [SwapDir.Right, SwapDir.DownRight, SwapDir.Down, SwapDir.DownLeft, SwapDir.Left, SwapDir.UpLeft, SwapDir.Up, SwapDir.UpRight];

    private static readonly BoardCoord[] Offsets =
        [new(0, 0), new(1, 0), new(1, 1), new(0, 1), new(-1, 1), new(-1, 0), new(-1, -1), new(0, -1), new(1, -1)];

    public static BoardCoord Offset(this SwapDir dir) => Offsets[(int)dir];

    public static SwapDir Opposite(this SwapDir dir) => dir switch
    {
        SwapDir.None => SwapDir.None,
        <= SwapDir.UpLeft => dir + 4,
        _ => dir - 4,
    };

    public static bool IsOppositeDir(SwapDir left, SwapDir right) => left != SwapDir.None && right != SwapDir.None && Math.Abs(left - right) == 4;

    /// <summary>The moves of a gem, in the order in which they are tried. Unknown directions have none.</summary>
    public static ReadOnlySpan<SwapDir> Moves(this MoveDirection direction) => direction switch
    {
        MoveDirection.Horizontal or MoveDirection.HorizontalAndSweep => HorizontalMoves,
        MoveDirection.Vertical or MoveDirection.VerticalAndSweep => VerticalMoves,
        MoveDirection.Cardinal or MoveDirection.CardinalAndSweep => CardinalMoves,
        MoveDirection.Diagonal or MoveDirection.DiagonalAndSweep => DiagonalMoves,
        MoveDirection.EightWay or MoveDirection.EightWayAndSweep => EightWayMoves,
        _ => [],
    };

    /// <summary>The axes on which a gem may be swapped. Unknown directions have none.</summary>
    public static (bool Horizontal, bool Vertical, bool Diagonal) Axes(this MoveDirection direction) => Enum.IsDefined(direction)
        ? ((direction & MoveDirection.Horizontal) != 0, (direction & MoveDirection.Vertical) != 0, (direction & MoveDirection.Diagonal) != 0)
        : default;
}
