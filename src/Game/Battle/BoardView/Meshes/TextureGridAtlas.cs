using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A picture of equal cells, counted from the upper left, row by row.</summary>
public sealed class TextureGridAtlas(Picture? texture, int columns, int rows)
{
    public Picture? Texture { get; } = texture;
    public int Columns { get; } = columns;
    public int Rows { get; } = rows;

    /// <summary>The size of a cell; the whole picture is 1 by 1.</summary>
    public Vector2 Unit { get; } = new(1f / columns, 1f / rows);

    /// <returns>The lower left corner, or 0 for a cell that is not there.</returns>
    public Vector2 GetUVOrigin(int index) =>
        index < Columns * Rows ? new(Unit.X * (index % Columns), 1 - Unit.Y * (index / Columns + 1)) : Vector2.Zero;

    public UVRect GetUVRect(int index) => new(GetUVOrigin(index), GetUVOrigin(index) + Unit);

    public readonly record struct UVRect(Vector2 BottomLeft, Vector2 TopRight);
}
