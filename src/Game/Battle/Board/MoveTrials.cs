using QV.Config;

namespace QV;

/// <summary>The match of a move with one of its two gems.</summary>
/// <param name="Count">The number of gems, including the bonus of power gems; 0 without a match.</param>
public readonly record struct TrialMatch(AffinityID Affinity, BitField128 Tiles, int Count);

/// <param name="Moved">The match with the moved gem.</param>
/// <param name="Met">The match with the gem that it swapped with, if that is another one.</param>
/// <param name="TeamUp">Whether both are power gems.</param>
public readonly record struct PossibleMove(BoardCoord Start, SwapDir Dir, TrialMatch Moved, TrialMatch Met, bool TeamUp)
{
    public bool Matches => TeamUp || Moved.Count > 0 || Met.Count > 0;
}

/// <summary>
/// Tests moves on a flat copy of a board. It finds the same matches as <see cref="BoardMatcher"/>, but checks only those that
/// contain the two gems, and allocates nothing.
/// </summary>
public sealed class MoveTrials
{
    private const byte Nothing = 0;

    // Has a border of empty cells, so that runs need no check for the edge.
    private Cell[] _cells = [];
    private int _stride;
    private int _columns;
    private int _rows;
    private int _minMatchLen;
    private int _search;

    private struct Cell
    {
        public byte Affinity;
        public bool Movable;
        public bool PowerGem;
        public MoveDirection Direction;
        public int Value;
        public int Tile;

        /// <summary>The last search that used this cell in a row, and in a column.</summary>
        public int RowSeen;

        public int ColumnSeen;
    }

    public void Load(MatchBoard board)
    {
        (_columns, _rows, _minMatchLen) = (board.NumCols, board.NumRows, board.BoardConfig.MinMatchLen);
        _stride = _columns + 2;
        var size = _stride * (_rows + 2);
        if (_cells.Length != size) _cells = new Cell[size];
        _search = 0;
        for (var y = 0; y < _rows; y++)
        {
            for (var x = 0; x < _columns; x++)
            {
                ref var cell = ref _cells[At(x, y)];
                cell = new() { Tile = y * _columns + x };
                if (board.BoardGems[x, y] is not { Destroyed: false } gem) continue;
                var type = gem.GemType;
                cell.Movable = !gem.Locked;
                cell.Direction = type.Direction;
                cell.Value = type.BonusUpgradeCount + 1;
                if (gem.IsClear) continue;
                cell.Affinity = (byte)gem.Affinity;
                cell.PowerGem = type.IsPowerGem;
            }
        }
    }

    /// <summary>Adds every legal move that matches something.</summary>
    public void FindMoves(List<PossibleMove> moves)
    {
        for (var y = 0; y < _rows; y++)
        {
            for (var x = 0; x < _columns; x++)
            {
                foreach (var dir in _cells[At(x, y)].Direction.Moves())
                    if (Try(new(x, y), dir, out var move)) moves.Add(move);
            }
        }
    }

    /// <returns>Whether the gems can be swapped, and match then.</returns>
    public bool Try(BoardCoord start, SwapDir dir, out PossibleMove move)
    {
        var offset = dir.Offset();
        var from = At(start.X, start.Y);
        var to = from + offset.X + offset.Y * _stride;
        ref var a = ref _cells[from];
        ref var b = ref _cells[to];
        move = default;
        if (!a.Movable || !b.Movable) return false;

        Swap(ref a, ref b);
        var moved = FindMatch(to);
        var met = moved.Count > 0 && moved.Tiles.TestIndex(a.Tile) ? default : FindMatch(from);
        Swap(ref a, ref b);
        move = new(start, dir, moved, met, a.PowerGem && b.PowerGem);
        return move.Matches;
    }

    private int At(int x, int y) => (y + 1) * _stride + x + 1;

    private static void Swap(ref Cell a, ref Cell b)
    {
        (a.Affinity, b.Affinity) = (b.Affinity, a.Affinity);
        (a.Value, b.Value) = (b.Value, a.Value);
    }

    private TrialMatch FindMatch(int at)
    {
        var affinity = _cells[at].Affinity;
        if (affinity == Nothing) return default;
        _search++;
        var (tiles, count) = (default(BitField128), 0);
        AddRun(at, 1, affinity, ref tiles, ref count);
        AddRun(at, _stride, affinity, ref tiles, ref count);
        return count == 0 ? default : new((AffinityID)affinity, tiles, count);
    }

    /// <summary>Adds the run through a cell, if it is long enough, and all runs that cross it.</summary>
    private void AddRun(int at, int step, byte affinity, ref BitField128 tiles, ref int count)
    {
        var cells = _cells;
        var (first, last) = (at, at);
        while (cells[first - step].Affinity == affinity) first -= step;
        while (cells[last + step].Affinity == affinity) last += step;
        if (last - first < (_minMatchLen - 1) * step) return;

        var isRow = step == 1;
        if ((isRow ? cells[first].RowSeen : cells[first].ColumnSeen) == _search) return;
        for (var i = first; i <= last; i += step)
        {
            ref var cell = ref cells[i];
            if (cell.RowSeen != _search && cell.ColumnSeen != _search)
            {
                tiles |= BitField128.MaskIndex(cell.Tile);
                count += cell.Value;
            }
            if (isRow) cell.RowSeen = _search;
            else cell.ColumnSeen = _search;
        }
        for (var i = first; i <= last; i += step) AddRun(i, isRow ? _stride : 1, affinity, ref tiles, ref count);
    }
}
