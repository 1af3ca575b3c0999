using System.Numerics;
using System.Text.Json;

namespace Vantorial.Engine;

/// <summary>
/// The data of a layered background. The origin is the centre of the ground where figures stand; units are canvas units
/// at that depth.
/// </summary>
public sealed class StageData
{
    /// <summary>The distance between the figures and the camera's default position.</summary>
    public const float EyeDistance = 500;

    /// <summary>The height of the camera's default position. At this height, the ground ends at the most distant layer.</summary>
    public float EyeHeight { get; }

    /// <summary>The visible size at the depth of the figures, from the default position.</summary>
    public Vector2 View { get; }

    public Color Ambient { get; }

    /// <summary>The layers, back to front.</summary>
    public IReadOnlyList<StageLayer> Layers { get; }

    internal StageData(StageFile file, Func<string, Picture> picture)
    {
        if (file is not { View: [var left, var top, var width, var height], Size: [_, _], Layers.Count: > 0 })
            throw new FormatException("a stage needs its size, the view of a camera, and layers");
        View = new(width, height);
        Ambient = file.Ambient is { } color ? Color.Parse(color) : Color.White;
        var middle = new Vector2(left + width / 2, top + height / 2);
        if (file.Horizon <= middle.Y) throw new FormatException($"the horizon {file.Horizon} lies above the eye of the camera at {middle.Y}");
        EyeHeight = (file.Horizon - middle.Y) * (EyeDistance + file.Layers.Max(layer => layer.Depth)) / EyeDistance;

        // Layers up to the last ground layer are behind all figures, in the order of the file: sorted by distance, close ones would swap when the camera
        // turns. The others are sorted among the figures.
        var ground = file.Layers.FindLastIndex(layer => layer.Flat);
        Layers =
            [.. file.Layers.Select((layer, i) =>
                new StageLayer(layer, picture(layer.Name), new Vector2(middle.X, middle.Y + EyeHeight), Math.Min(i - ground - 1, 0)))];
    }

    /// <summary>Renders all layers on worker threads. Takes several seconds without cached pictures.</summary>
    public Task Prepare(float pixelsPerUnit) => Task.WhenAll(Layers.Select(layer => layer.Picture.Prepare(pixelsPerUnit)));

    internal static StageData Read(Assets assets, string path)
    {
        var file = $"{path}/stage.json";
        try
        {
            var stage = JsonSerializer.Deserialize(File.ReadAllText(assets.NeedFile(file)), ArtJson.Default.StageFile)
                ?? throw new FormatException("the stage is empty");
            return new StageData(stage, layer => assets.Get<Picture>($"{path}/{layer}"));
        }
        catch (Exception error) when (error is FormatException or JsonException or FileNotFoundException)
        {
            throw new BrokenFileException([FileProblem.From(file, error)]);
        }
    }
}
