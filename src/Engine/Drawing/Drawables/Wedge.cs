using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>The part of a box that a clock's hand has passed. Kept until it moves.</summary>
internal sealed class Wedge
{
    private SKPath? _path;
    private (Box, float, float) _made;

    /// <param name="start">Degrees, clockwise from the top.</param>
    /// <param name="turn">Part of a whole turn; negative turns go the other way.</param>
    public SKPath Get(Box box, float start, float turn)
    {
        if (_path is not null && _made == (box, start, turn)) return _path;
        _path?.Dispose();
        _made = (box, start, turn);
        // Far enough out to reach the corners; the box itself is the limit.
        var reach = box.Size.Length();
        using var path = new SKPathBuilder();
        path.MoveTo(box.Center.X, box.Center.Y);
        var steps = Math.Max(1, (int)MathF.Ceiling(MathF.Abs(turn) * 8));
        for (var i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(start + 360 * turn * i / steps));
            path.LineTo(box.Center.X + sin * reach, box.Center.Y + cos * reach);
        }
        return _path = path.Detach();
    }
}
