using System.Numerics;
using QV.Config;

namespace QV;

/// <summary>A run of gems of one affinity along a row or column. A single tile counts as a row.</summary>
public struct MatchLine
{
    public static readonly MatchLine NullMatchLine = new() { AffinityId = AffinityID.Clear, Min = BoardCoord.NullBoardCoord, Max = BoardCoord.NullBoardCoord };

    public AffinityID AffinityId;

    /// <summary>The left or lower end.</summary>
    public BoardCoord Min;

    public BoardCoord Max;

    public delegate void LineGemCallback(BoardGem gem);

    public delegate bool LineGemTest(BoardGem gem);

    public MatchLine(BoardGem gem, BoardCoord coord) => (AffinityId, Min, Max) = (gem.Affinity, coord, coord);

    public readonly bool IsEmpty => AffinityId == AffinityID.Clear;
    public readonly bool IsHoriz => Min.Y == Max.Y;
    public readonly int Count => Max.X - Min.X + (Max.Y - Min.Y) + 1;
    public readonly int LineLength => IsHoriz ? Max.X - Min.X + 1 : Max.Y - Min.Y + 1;
    public readonly BoardCoord Mid => new((Min.X + Max.X) / 2, (Min.Y + Max.Y) / 2);
    public readonly Vector2 MidPos => new((Min.X + Max.X) * 0.5f, (Min.Y + Max.Y) * 0.5f);

    public readonly HashSet<BoardCoord> Coordinates
    {
        get
        {
            var coords = new HashSet<BoardCoord>();
            for (var at = Min; at <= Max; at += Step) coords.Add(at);
            return coords;
        }
    }

    private readonly BoardCoord Step => IsHoriz ? new(1, 0) : new(0, 1);

    /// <summary>Extends the line by a gem at one of its ends.</summary>
    /// <returns>False if the gem does not continue the line, which is unchanged then.</returns>
    public static bool Append(ref MatchLine line, BoardGem? gem, BoardCoord coord)
    {
        if (gem is not { Destroyed: false, IsClear: false }) return false;
        if (line.IsEmpty)
        {
            line = new(gem, coord);
            return true;
        }
        if (gem.Affinity != line.AffinityId) return false;

        var single = line.Min == line.Max;
        var inLine = single || (line.IsHoriz ? coord.Y == line.Min.Y : coord.X == line.Min.X);
        if (inLine && coord.IsNonDiagonalAdjacent(line.Min) && coord <= line.Min) line.Min = coord;
        else if (inLine && coord.IsNonDiagonalAdjacent(line.Max) && coord >= line.Max) line.Max = coord;
        else return false;
        return true;
    }

    public readonly void ForEachGem(MatchBoard board, LineGemCallback callback) => FirstGem(board, gem =>
    {
        callback(gem);
        return false;
    });

    public readonly BoardGem? FirstGem(MatchBoard board, LineGemTest test)
    {
        for (var at = Min; at <= Max && at.X < board.NumCols && at.Y < board.NumRows; at += Step)
            if (board.GetBoardGem(at) is { } gem && test(gem)) return gem;
        return null;
    }

    public readonly BitField128 GetBitmapForBoard(MatchBoard board) => IsHoriz
        ? BitField128.MaskRow(board.NumCols, Min.X, Min.Y, Max.X - Min.X + 1)
        : BitField128.MaskColumn(board.NumCols, Min.X, Min.Y, Max.Y - Min.Y + 1);

    /// <summary>Whether a row and a column cross or touch at a tile.</summary>
    public readonly bool Intersects(MatchLine other) => IsHoriz != other.IsHoriz && Min <= other.Max && other.Min <= Max;

    public readonly bool ContainsCoord(BoardCoord coord) => BoardCoord.IsInBound(coord, Min, Max);

    /// <summary>Orders lines for a sweep from left to right. A vertical line comes after the horizontal ones that don't begin to its right.</summary>
    public static int SweepEventCompare(MatchLine left, MatchLine right)
    {
        if (left.Min == right.Min && left.Max == right.Max) return 0;
        return (left.IsHoriz, right.IsHoriz) switch
        {
            (true, false) => right.Max.X < left.Min.X ? 1 : -1,
            (false, true) => left.Max.X < right.Min.X ? -1 : 1,
            (true, true) => left.Min.X >= right.Min.X && left.Max.X >= right.Max.X ? 1 : -1,
            (false, false) => left.Min.Y >= right.Min.Y && left.Max.Y >= right.Max.Y ? 1 : -1,
        };
    }

    public override readonly string ToString() => $"MatchLine {AffinityId}: {Min} -> {Max}";
}
