using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A flat ring in the mesh beside it. The texture wraps around it once, with its upper edge outside.
/// </summary>
public sealed class MeshGeneratorRing : Component
{
    private readonly MeshStrip _strip = new();

    /// <summary>The radius to the middle of the band, in units.</summary>
    [Set] public float Radius { get; set; } = 2;

    [Set] public float Width { get; set; } = 1;
    [Set] public int NumberOfSectors { get; set; } = 8;

    /// <summary>The start angle in degrees, counter-clockwise from the right.</summary>
    [Set] public float SectorOffset { get; set; }

    /// <summary>Call it after changing a property. Invalid values are corrected.</summary>
    public void UpdateMesh()
    {
        (Radius, Width) = (MathF.Max(Radius, 0.01f), MathF.Max(Width, 0.01f));
        NumberOfSectors = Math.Clamp(NumberOfSectors, 3, ushort.MaxValue / 2 - 1);
        _strip.Begin(NumberOfSectors + 1);
        for (var k = 0; k <= NumberOfSectors; k++)
        {
            // The last row is exactly the first one, which avoids a visible seam.
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(SectorOffset + 360f * (k % NumberOfSectors) / NumberOfSectors));
            var direction = new Vector3(cos, sin, 0);
            _strip.SetRow(k, direction * (Radius + Width / 2), direction * (Radius - Width / 2), (float)k / NumberOfSectors);
        }
        _strip.Show(Object.GetOrAdd<Mesh>());
    }

    protected override void OnCreated() => UpdateMesh();
}
