using Vantorial.Engine;

namespace QV;

/// <summary>
/// Animates the colour of images, meshes and optionally texts through a list of evenly spaced colours.
/// </summary>
public sealed class UIColorInterpolate : MachineAction
{
    private readonly List<Drawable> _components = [];
    private double _startTime;
    private float _currentTime;

    /// <summary>Needs at least two colours.</summary>
    [Set] public Value<Color>[] Colors { get; set; } = [];

    /// <summary>In seconds.</summary>
    [Set] public Value<float> Time { get; set; } = 1;

    [Set] public Target Target { get; set; }

    /// <summary>Whether to include everything below the target.</summary>
    [Set] public Value<bool> Recursive { get; set; }

    [Set] public Value<bool> ModifyText { get; set; }
    [Set] public string? FinishEvent { get; set; }
    [Set] public bool RealTime { get; set; }

    protected override bool Enter()
    {
        (_startTime, _currentTime) = (Machine.World.Clock.RealTime, 0);
        if (Target.IsThere(Machine)) Collect(Target.Of(Machine), Recursive.Of(Machine), ModifyText.Of(Machine));
        if (Colors.Length > 0) Apply(Colors[0].Of(Machine));
        return Colors.Length < 2;
    }

    protected override bool Update()
    {
        var clock = Machine.World.Clock;
        _currentTime = RealTime ? (float)(clock.RealTime - _startTime) : _currentTime + clock.Delta;
        var time = Time.Of(Machine);
        if (_currentTime > time)
        {
            Apply(Colors[^1].Of(Machine));
            if (FinishEvent is { } done) Machine.Send(done);
            return true;
        }
        var position = time > 0 ? _currentTime * (Colors.Length - 1) / time : 0;
        var (from, to) = ((int)MathF.Floor(position), (int)MathF.Ceiling(position));
        Apply(Color.Lerp(Colors[from].Of(Machine), Colors[to].Of(Machine), position - from));
        return false;
    }

    protected override string? ErrorCheck() => Colors.Length < 2 ? "Define at least 2 colors to make a gradient." : null;

    private void Collect(SceneObject target, bool recursive, bool texts)
    {
        _components.Clear();
        if (recursive) target.CollectBelow(_components);
        else _components.AddRange(target.Components.OfType<Drawable>());
        if (!texts) _components.RemoveAll(static component => component is Label);
    }

    private void Apply(Color color)
    {
        foreach (var component in _components)
            if (component.IsAlive()) AsyncImage.Recolor(component, color);
    }
}
