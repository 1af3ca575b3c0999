using System.Text.Json;

namespace Vantorial.Engine;

/// <summary>stage.json as it stands in the file. Places are counted from the upper left corner of a canvas of that size.</summary>
/// <param name="View">Left, top, width and height of what a camera at rest sees.</param>
/// <param name="Horizon">Where the ground ends.</param>
/// <param name="Ambient">The colour of its light.</param>
/// <param name="Layers">Far to near.</param>
internal sealed record StageFile(float[] Size, float[] View, float Horizon, List<StageFile.Layer> Layers, string? Ambient = null)
{
    /// <param name="Depth">0 where figures stand; positive behind them.</param>
    /// <param name="Flat">It lies on the ground.</param>
    /// <param name="Loop">Seconds after which its movement begins again.</param>
    /// <param name="Turn">Keys, like those of figures.</param>
    internal sealed record Layer(string Name, float Depth, float[] Box, bool Flat = false, float Loop = 0, float[]? Pivot = null,
        List<JsonElement[]>? Turn = null, List<JsonElement[]>? Move = null);
}
