using System.Numerics;

namespace QV;

/// <summary>A cubic curve on which objects move with constant speed.</summary>
public sealed class BezierPath
{
    private const int Pieces = 32;

    private readonly Vector3[] _points = new Vector3[Pieces + 1];
    private readonly float[] _lengths = new float[Pieces + 1];

    public BezierPath(Vector3 from, Vector3 leave, Vector3 arrive, Vector3 to)
    {
        for (var i = 0; i <= Pieces; i++)
        {
            _points[i] = Bend(from, leave, arrive, to, i / (float)Pieces);
            if (i > 0) _lengths[i] = _lengths[i - 1] + Vector3.Distance(_points[i - 1], _points[i]);
        }
    }

    /// <summary>Returns a point of a curve. The speed along it depends on the distances of its control points.</summary>
    public static Vector3 Bend(Vector3 from, Vector3 leave, Vector3 arrive, Vector3 to, float part)
    {
        var rest = 1 - part;
        return from * (rest * rest * rest) + leave * (3 * rest * rest * part) + arrive * (3 * rest * part * part) + to * (part * part * part);
    }

    public Vector3 At(float part)
    {
        var length = part * _lengths[^1];
        for (var i = 1; i <= Pieces; i++)
            if (_lengths[i] >= length && _lengths[i] > _lengths[i - 1])
                return Vector3.Lerp(_points[i - 1], _points[i], (length - _lengths[i - 1]) / (_lengths[i] - _lengths[i - 1]));
        return _points[^1];
    }
}
