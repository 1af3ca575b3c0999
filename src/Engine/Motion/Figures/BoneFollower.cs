using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Sits on a bone of a figure, also when the figure moves or is exchanged.</summary>
public sealed class BoneFollower : Component
{
    private Figure? _figure;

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

    [Set] public required string Bone { get; set; }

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
        if (!figure.TryGetBone(Bone, out var place, out var turn)) return;
        Transform.Position = figure.Transform.ToWorld(new(place + Offset, 0));
        if (Turns) Transform.Rotation = figure.Transform.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(turn));
    }
}
