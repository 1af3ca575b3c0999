namespace QV;

/// <summary>
/// One step along a ribbon that is several quads wide. Its triangles span two steps and alternate in direction, so
/// that each column becomes one zigzag strip with half the triangles of plain quads.
/// </summary>
internal sealed class RibbonSegment
{
    private readonly StripQuad[] _quads;

    /// <summary>
    /// Whether the two columns along the curve have the same direction, so that both sides of the ribbon are
    /// mirrored.
    /// </summary>
    private readonly bool _split;

    /// <param name="subdivisions">Quads on each side of the curve.</param>
    /// <param name="stride">Vertices in a row.</param>
    /// <param name="first">The index of the vertex on the curve.</param>
    public RibbonSegment(int subdivisions, bool mirror, int stride, int first)
    {
        if (subdivisions < 1) throw new ArgumentException("Can't have fewer than 1 subdivision");
        _quads = new StripQuad[mirror ? 2 * subdivisions : subdivisions];
        _split = mirror && subdivisions % 2 == 1;
        for (var i = 0; i < _quads.Length; i++)
        {
            var inner = mirror && i % subdivisions == 0 ? first : first + i;
            _quads[mirror ? (subdivisions + i) % _quads.Length : i] = new(inner, first + i + 1, inner + stride, first + stride + i + 1);
        }
    }

    /// <summary>Adds the triangles that fill the gaps of the zigzag at the start of the ribbon.</summary>
    public void AddBaseCaps(ushort[] triangles, ref int n)
    {
        var parity = false;
        for (var i = 0; i < _quads.Length; i++)
        {
            var (a, b, c, d) = _quads[i];
            if (parity) Add(triangles, ref n, a, c, b);
            else Add(triangles, ref n, a, d, b);
            Flip(ref parity, i);
        }
    }

    /// <param name="forward">The next segment, or null at the end.</param>
    public void AddStripTris(ushort[] triangles, ref int n, bool parity, RibbonSegment? forward)
    {
        for (var i = 0; i < _quads.Length; i++)
        {
            var (a, b, c, d) = _quads[i];
            if (forward is null && parity) Add(triangles, ref n, c, d, b);
            else if (forward is null) Add(triangles, ref n, a, c, d);
            else if (parity) Add(triangles, ref n, c, forward._quads[i].D, b);
            else Add(triangles, ref n, a, forward._quads[i].C, d);
            Flip(ref parity, i);
        }
    }

    private void Flip(ref bool parity, int slot)
    {
        if (!_split || slot != _quads.Length / 2 - 1) parity = !parity;
    }

    private static void Add(ushort[] triangles, ref int n, int x, int y, int z)
    {
        (triangles[n], triangles[n + 1], triangles[n + 2]) = ((ushort)x, (ushort)y, (ushort)z);
        n += 3;
    }

    /// <summary>The vertex indices of a quad: two of this row and two of the next.</summary>
    private readonly record struct StripQuad(int A, int B, int C, int D);
}
