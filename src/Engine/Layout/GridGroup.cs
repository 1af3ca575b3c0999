using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Arranges its children in cells of equal size, in rows from the top left, or in columns.</summary>
public sealed class GridGroup : LayoutGroup
{
    private Vector2 _cellSize = new(64, 64), _spacing;
    private int _columns, _rows;
    private bool _fillColumns;

    [Set] public Vector2 CellSize { get => _cellSize; set => this.Change(ref _cellSize, value); }
    [Set] public Vector2 Spacing { get => _spacing; set => this.Change(ref _spacing, value); }

    /// <summary>0 for as many as fit.</summary>
    [Set] public int Columns { get => _columns; set => this.Change(ref _columns, value); }

    /// <summary>Used only if <see cref="Columns"/> is 0.</summary>
    [Set] public int Rows { get => _rows; set => this.Change(ref _rows, value); }

    /// <summary>Fills column by column instead of row by row.</summary>
    [Set] public bool FillColumns { get => _fillColumns; set => this.Change(ref _fillColumns, value); }

    public override bool ControlsSize(LayoutRect child, Axis axis) => true;

    protected override Sizes MeasureChildren(Axis axis)
    {
        var (columns, rows) = CountCells();
        var needed = Extent(axis, axis == Axis.Horizontal ? columns : rows);
        if (axis == Axis.Vertical || _columns > 0 || _rows > 0 || _fillColumns) return new(needed, needed, 0);
        return new(Extent(axis, Math.Min(1, Placed.Count)), Extent(axis, Placed.Count), 0);
    }

    public override void Arrange(Axis axis)
    {
        PlaceAlong(Axis.Horizontal);
        // The number of columns may depend on the height.
        if (axis == Axis.Vertical) PlaceAlong(Axis.Vertical);
    }

    private void PlaceAlong(Axis axis)
    {
        var (columns, rows) = CountCells();
        var cell = LayoutRect.Along(_cellSize, axis);
        var step = cell + LayoutRect.Along(_spacing, axis);
        var start = StartOf(axis, Extent(axis, axis == Axis.Horizontal ? columns : rows) - PaddingAlong(axis));
        for (var i = 0; i < Placed.Count; i++)
        {
            var (column, row) = _fillColumns ? (i / rows, i % rows) : (i % columns, i / columns);
            Placed[i].Place(axis, start + step * (axis == Axis.Horizontal ? column : row), cell);
        }
    }

    /// <summary>Returns the number of columns and rows that the children need.</summary>
    private (int Columns, int Rows) CountCells()
    {
        var count = Placed.Count;
        if (count == 0) return (0, 0);
        if (_columns > 0) return (Math.Min(_columns, count), Split(count, _columns));
        if (_rows > 0) return (Split(count, _rows), Math.Min(_rows, count));
        var fitting = Math.Min(count, Fitting(_fillColumns ? Axis.Vertical : Axis.Horizontal));
        return _fillColumns ? (Split(count, fitting), fitting) : (fitting, Split(count, fitting));
    }

    private int Fitting(Axis axis)
    {
        const float rounding = 0.001f;
        var spacing = LayoutRect.Along(_spacing, axis);
        var step = LayoutRect.Along(_cellSize, axis) + spacing;
        var inner = LayoutRect.Along(Rect.Size, axis) - PaddingAlong(axis);
        return step > 0 ? Math.Max(1, (int)((inner + spacing + rounding) / step)) : int.MaxValue;
    }

    private static int Split(int count, int by) => (count + by - 1) / by;

    private float Extent(Axis axis, int cells) => PaddingAlong(axis)
        + (cells == 0 ? 0 : cells * (LayoutRect.Along(_cellSize, axis) + LayoutRect.Along(_spacing, axis)) - LayoutRect.Along(_spacing, axis));
}
