namespace Vantorial.Engine;

/// <summary>The JSON structure of stage.json. Positions start at the upper left corner of the canvas.</summary>
/// <param name="View">Left, top, width and height of the view from the default position.</param>
/// <param name="Horizon">The Y coordinate at which the ground ends.</param>
/// <param name="Ambient">The colour of the ambient light.</param>
/// <param name="Layers">From back to front.</param>
internal sealed record StageFile(float[] Size, float[] View, float Horizon, List<StageFile.Layer> Layers, string? Ambient = null)
{
    /// <param name="Depth">0 for the plane of the figures, positive behind it.</param>
    /// <param name="Flat">Whether the layer is part of the ground.</param>
    /// <param name="Loop">The duration of its animation in seconds.</param>
    /// <param name="Turn">Animation keys, in the same format as those of figures.</param>
    internal sealed record Layer(string Name, float Depth, float[] Box, bool Flat = false, float Loop = 0, float[]? Pivot = null,
        List<MotionKey>? Turn = null, List<MotionKey>? Move = null);
}
