using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Keeps its object at a bone of a figure.</summary>
public sealed class BoneFollower : Component, IContentCheck
{
    private Figure? _figure;
    private string _name = "";

    // The figure data to which _bone belongs.
    private FigureData? _data;
    private int _bone;

    /// <summary>The figure to follow. By default, the nearest one among the ancestors.</summary>
    [Set]
    public Figure? Figure
    {
        get => _figure;
        set
        {
            _figure = value;
            if (IsRunning) Join();
        }
    }

    /// <summary>The figure that is currently followed.</summary>
    public Figure? Followed { get; private set; }

    [Set]
    public required string Bone
    {
        get => _name;
        set => (_name, _data) = (value, null);
    }

    /// <summary>The distance from the joint.</summary>
    [Set] public Vector3 Offset { get; set; }

    /// <summary>Whether the offset is in the figure's space, and scales and rotates with it. Otherwise it is in world space.</summary>
    [Set] public bool TransformOffset { get; set; } = true;

    /// <summary>Whether the object rotates with the bone.</summary>
    [Set] public bool Turns { get; set; }

    /// <summary>Lets the parts of an effect follow a figure. Removes the figures that they have followed, which are only placeholders.</summary>
    public static void Attach(SceneObject effect, Figure figure)
    {
        foreach (var follower in effect.GetAllBelow<BoneFollower>(inactiveToo: true))
        {
            if (follower.Figure.Live() is { } placeholder && placeholder != figure) placeholder.Destroy();
            follower.Figure = figure;
        }
    }

    IEnumerable<string> IContentCheck.FindMistakes() =>
        (_figure.Live() ?? Object.GetAbove<Figure>()).Live()?.Data is { } data && data.FindBone(_name) < 0
            ? [$"the figure has no bone \"{_name}\"{Guess.For(_name, data.Bones.Select(bone => bone.Name))}"] : [];

    protected override void OnEnabled() => Join();

    protected override void OnDisabled() => Leave();

    private void Join()
    {
        Leave();
        Followed = _figure.Live() ?? Object.GetAbove<Figure>();
        if (!Followed.IsAlive()) return;
        Followed.Posed += Follow;
        Follow(Followed);
    }

    private void Leave()
    {
        if (Followed.IsAlive()) Followed.Posed -= Follow;
        Followed = null;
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
        var joint = new Vector3(place, 0);
        Transform.Position = TransformOffset ? figure.Transform.ToWorld(joint + Offset) : figure.Transform.ToWorld(joint) + Offset;
        if (Turns) Transform.Rotation = figure.Transform.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(turn));
    }
}
