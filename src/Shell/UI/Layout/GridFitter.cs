using Vantorial.Engine;

namespace QV;

/// <summary>Makes the cells of its grid as large as the grid, so that one page is visible at a time.</summary>
public sealed class GridFitter : Component, ILayoutController, IRectChanged
{
    [Set] public bool FitWidth { get; set; } = true;
    [Set] public bool FitHeight { get; set; } = true;

    void ILayoutController.Arrange(Axis axis) => Fit();
    void IRectChanged.RectChanged() => Fit();

    protected override void OnEnabled() => Fit();

    private void Fit()
    {
        var grid = Object.Need<GridGroup>();
        grid.CellSize = new(FitWidth ? Rect.Width : grid.CellSize.X, FitHeight ? Rect.Height : grid.CellSize.Y);
    }
}
