using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Creates the path for a radial fill, and caches it until the parameters change.</summary>
internal sealed class Wedge
{
    private SKPath? _path;
    private (Box, float, float) _made;

    /// <param name="start">The start in degrees, clockwise from the top.</param>
    /// <param name="turn">The part of a full turn; negative for counter-clockwise.</param>
    public SKPath Get(Box box, float start, float turn)
    {
        if (_path is not null && _made == (box, start, turn)) return _path;
        _path?.Dispose();
        _made = (box, start, turn);
        // Long enough to reach the corners. The box limits the result.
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
