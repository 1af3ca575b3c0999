using System.Numerics;
using System.Text.Json;

namespace Vantorial.Engine;

/// <summary>
/// A place in depth, made of layers of card. Its origin is the middle of the ground where figures stand; units are
/// those of the canvas there.
/// </summary>
public sealed class StageData
{
    /// <summary>How far before the figures a camera at rest stands.</summary>
    public const float EyeDistance = 500;

    /// <summary>How high it stands: so that the ground ends at the farthest layer.</summary>
    public float EyeHeight { get; }

    /// <summary>What a camera at rest sees of the plane on which figures stand.</summary>
    public Vector2 View { get; }

    public Color Ambient { get; }

    /// <summary>Far to near.</summary>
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

        // Whatever stands before the last piece of ground lies among the figures; the rest is behind all of them.
        var ground = file.Layers.FindLastIndex(layer => layer.Flat);
        Layers = [.. file.Layers.Select((layer, i) => new StageLayer(layer, picture(layer.Name), new Vector2(middle.X, middle.Y + EyeHeight), i <= ground ? -1 : 0))];
    }

    /// <summary>Paints all layers on worker threads. The first time ever, that takes seconds.</summary>
    public Task Prepare(float pixelsPerUnit) => Task.WhenAll(Layers.Select(layer => layer.Picture.Prepare(pixelsPerUnit)));

    internal static StageData Read(Assets assets, string path)
    {
        var file = $"{path}/stage.json";
        try
        {
            var stage = JsonSerializer.Deserialize<StageFile>(File.ReadAllText(assets.NeedFile(file)), FigureFile.Options) ?? throw new FormatException("the stage is empty");
            return new StageData(stage, layer => assets.Get<Picture>($"{path}/{layer}"));
        }
        catch (Exception error) when (error is FormatException or JsonException or FileNotFoundException)
        {
            throw new BrokenFileException([new(file, (int)((error as JsonException)?.LineNumber ?? 0) + 1, error.Message)]);
        }
    }
}
