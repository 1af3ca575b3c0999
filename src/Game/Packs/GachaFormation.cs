using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The places of cards that are shown together: centred rows, in which some columns stand half a row higher.</summary>
/// <param name="center">The middle of all places.</param>
/// <param name="size">The largest distance between the outer places.</param>
/// <param name="largestSpacing">The largest distance between neighbours.</param>
/// <param name="handmade">Places that were arranged by hand: the first entry for one card, the second for two, and so on.</param>
public sealed class GachaFormation(Vector2 center, Vector2 size, Vector2 largestSpacing, IReadOnlyList<SceneObject>? handmade = null)
{
    /// <summary>Three columns or more are arranged in waves.</summary>
    private const int WaveColumns = 3;

    /// <summary>Returns the number of columns for so many cards, which is about the square root.</summary>
    public static int GetNumColumns(int count) => Math.Max(1, (int)Math.Ceiling(Math.Sqrt(count)));

    public static int GetNumRows(int count, int columns) => (count + columns - 1) / columns;

    /// <summary>Returns the place of each card, the first row at the top. Y points up.</summary>
    public Vector2[] PlacesOf(int count)
    {
        if (count > 0 && handmade?.Count >= count && handmade[count - 1].Children is var places && places.Count >= count)
            return [.. places.Take(count).Select(static place => place.Rect.AnchoredPosition)];
        var columns = GetNumColumns(count);
        var rows = GetNumRows(count, columns);
        var spacing = Vector2.Min(largestSpacing, new(size.X / Math.Max(1, columns - 1), size.Y / Math.Max(1, rows - 1)));
        var top = center.Y + spacing.Y * Math.Max(1, rows - 1) / 2;
        return [.. Enumerable.Range(0, count).Select(PlaceOf)];

        Vector2 PlaceOf(int index)
        {
            var (row, column) = Math.DivRem(index, columns);
            var inRow = row == rows - 1 ? count - columns * row : columns;
            return new(center.X + spacing.X * (column - (inRow - 1) / 2f), top - spacing.Y * (row - (IsRaised(column, inRow) ? 0.5f : 0)));
        }

        bool IsRaised(int column, int inRow)
        {
            if (columns < WaveColumns) return false;
            var fromEdge = Math.Min(column, inRow - 1 - column);
            if (inRow < columns) return (inRow - columns) % 2 == 0 && fromEdge % 2 == 0;
            return (count % columns == 0 ? column : fromEdge) % 2 == 1;
        }
    }
}
