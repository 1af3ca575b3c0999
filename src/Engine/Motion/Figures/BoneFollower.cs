using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Sits on a bone of a figure, also when the figure moves or is exchanged.</summary>
public sealed class BoneFollower : Component
{
    private Figure? _figure;
    private string _name = "";

    // Where the name was found.
    private FigureData? _data;
    private int _bone;

    /// <summary>By default, the nearest figure above. It may be another one at any time.</summary>
    [Set]
    public Figure? Figure
    {
        get => _figure;
        set
        {
            Leave();
            _figure = value;
            if (IsRunning) Join();
        }
    }

    [Set]
    public required string Bone
    {
        get => _name;
        set => (_name, _data) = (value, null);
    }

    /// <summary>From the joint, in the figure's space.</summary>
    [Set] public Vector2 Offset { get; set; }

    /// <summary>Turns with the bone.</summary>
    [Set] public bool Turns { get; set; }

    protected override void OnEnabled()
    {
        if (!_figure.IsAlive()) _figure = Object.GetAbove<Figure>();
        Join();
    }

    protected override void OnDisabled() => Leave();

    private void Join()
    {
        if (!_figure.IsAlive()) return;
        _figure.Posed += Follow;
        Follow(_figure);
    }

    private void Leave()
    {
        if (_figure.IsAlive()) _figure.Posed -= Follow;
    }

    private void Follow(Figure figure)
    {
        if (figure.Data is not { } data) return;
        if (_data != data)
        {
            (_data, _bone) = (data, data.FindBone(_name));
            if (_bone < 0) World.Log.Warning($"\"{Object.Path}\" can't follow the bone {_name}: \"{figure.Object.Path}\" has none of that name");
        }
        if (_bone < 0) return;
        var (place, turn) = figure.GetBone(_bone);
        Transform.Position = figure.Transform.ToWorld(new(place + Offset, 0));
        if (Turns) Transform.Rotation = figure.Transform.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(turn));
    }
}
