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

/// <summary>One sheet of card.</summary>
public sealed class StageLayer
{
    private readonly Vector2 _middle, _pivot;
    private readonly Curve? _turn, _moveX, _moveY;
    private readonly float _loop;

    public string Name { get; }
    public Picture Picture { get; }
    public float Depth { get; }

    /// <summary>It lies on the ground.</summary>
    public bool IsFlat { get; }

    public bool Moves => _turn is not null || _moveX is not null;

    internal int Order { get; }

    internal StageLayer(StageFile.Layer file, Picture picture, Vector2 origin, int order)
    {
        if (file.Box is not [var left, var top, var width, var height]) throw new FormatException($"the layer {file.Name} needs a box of four numbers");
        (Name, Picture, Depth, IsFlat, Order, _loop) = (file.Name, picture, file.Depth, file.Flat, order, file.Loop);
        _middle = FromCanvas(left + width / 2, top + height / 2);
        _pivot = file.Pivot is [var x, var y] ? FromCanvas(x, y) : _middle;
        if (file.Loop <= 0 && (file.Turn ?? file.Move) is not null) throw new FormatException($"the layer {file.Name} moves, but has no loop");
        _turn = FigureAnimation.ReadCurve(file.Name, file.Turn, 0, 1, -1);
        _moveX = FigureAnimation.ReadCurve(file.Name, file.Move, 0, 2);
        _moveY = FigureAnimation.ReadCurve(file.Name, file.Move, 1, 2, -1);

        Vector2 FromCanvas(float x, float y) => new(x - origin.X, origin.Y - y);
    }

    /// <summary>Where the middle of its picture is at that time, on the plane of the figures, and how far it is turned.</summary>
    public (Vector2 Place, float Turn) At(double time)
    {
        if (!Moves) return (_middle, 0);
        var moment = (float)(time % _loop);
        var turn = _turn?.At(moment) ?? 0;
        var arm = Vector2.Transform(_middle - _pivot, Matrix3x2.CreateRotation(float.DegreesToRadians(turn)));
        return (_pivot + arm + new Vector2(_moveX?.At(moment) ?? 0, _moveY?.At(moment) ?? 0), turn);
    }
}
