using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The dotted curve between two missions of a map. The configuration defines its shape.</summary>
internal static class MissionPath
{
    /// <summary>Returns the world positions of the dots, starting at the first mission.</summary>
    public static IEnumerable<Vector3> Dots(LayoutRect from, LayoutRect to, Settings settings)
    {
        var (start, end) = (from.GetCenterWorldPosition(), to.GetCenterWorldPosition());
        var offset = end - start;
        var leaving = start + offset * new Vector3((float)settings.RegionMapPScalerX, (float)settings.RegionMapPScalerY, 0);
        var arriving = (start + offset * new Vector3((float)settings.RegionMapQScalerX, (float)settings.RegionMapQScalerY, 0)) with { Z = end.Z };
        foreach (var part in settings.RegionMapPathDots.Order())
        {
            var (t, left) = ((float)part, 1 - (float)part);
            yield return left * left * left * start + 3 * left * left * t * leaving + 3 * left * t * t * arriving + t * t * t * end;
        }
    }
}
