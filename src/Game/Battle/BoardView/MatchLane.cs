using System.Numerics;
using SkiaSharp;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The part of a match's highlight on one tile. Each tile renders its own part, so that they
/// fit together without seams.
/// </summary>
public sealed class MatchLane : Drawable
{
    /// <summary>The size of a tile, and half of the lane's width with its glow, in units.</summary>
    private const float Tile = 44, Half = Tile / 2, Reach = 34;

    private int _left, _right, _down, _up;

    [Set] public required Picture Picture { get; init; }

    public override Box Bounds => new(-Reach, -Reach, 2 * Reach, 2 * Reach);

    /// <summary>Sets the number of adjacent tiles of the match in each direction.</summary>
    public void Lay(int left, int right, int down, int up)
    {
        _left = left;
        _right = right;
        _down = down;
        _up = up;
    }

    protected override void Draw(Painter painter)
    {
        if (_left + _right > 0) DrawRun(painter, _left, _right, 0, 0);
        if (_down + _up > 0 || _left + _right == 0) DrawRun(painter, 0, 0, _down, _up);
    }

    private void DrawRun(Painter painter, int left, int right, int down, int up)
    {
        painter.Skia.Save();
        painter.Skia.ClipRect(new SKRect(left > 0 ? -Half : -Reach, down > 0 ? -Half : -Reach, right > 0 ? Half : Reach, up > 0 ? Half : Reach));
        var corner = new Vector2(-Reach - left * Tile, -Reach - down * Tile);
        painter.DrawSliced(Picture, new(corner.X, corner.Y, 2 * Reach + (left + right) * Tile, 2 * Reach + (down + up) * Tile), Color);
        painter.Skia.Restore();
    }
}
