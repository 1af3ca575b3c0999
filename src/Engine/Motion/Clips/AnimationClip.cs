namespace Vantorial.Engine;

/// <summary>
/// An animation of component members, with method calls at fixed times. Targets are relative to the object that plays
/// the clip: "Sprite.color.a" on the object itself, "face/eyes/Transform.position" on a descendant.
/// </summary>
public sealed class AnimationClip(string name)
{
    private readonly List<ClipCurve> _curves = [];
    private readonly List<ClipSteps> _steps = [];
    private readonly List<ClipCall> _calls = [];
    private float[] _callTimes = [];

    public string Name { get; } = name;

    /// <summary>In seconds. At least as long as the longest track.</summary>
    public float Length { get; set; }

    public bool Loops { get; set; }

    internal IReadOnlyList<ClipCurve> Curves => _curves;
    internal IReadOnlyList<ClipSteps> Steps => _steps;
    internal IReadOnlyList<ClipCall> Calls => _calls;
    internal ReadOnlySpan<float> CallTimes => _callTimes;

    /// <summary>
    /// Adds a curve for a number, a bool, or one component of a vector, a colour (r, g, b, a) or a rotation (degrees
    /// about x, y, z).
    /// </summary>
    public AnimationClip Move(string target, Curve curve)
    {
        _curves.Add(new(ClipTarget.Parse(target), curve));
        Length = Math.Max(Length, curve.Length);
        return this;
    }

    /// <summary>Adds a track for any other type, whose value changes without interpolation.</summary>
    /// <param name="values">Sorted by time.</param>
    public AnimationClip Switch(string target, params (float Time, object? Value)[] values)
    {
        _steps.Add(new(ClipTarget.Parse(target), [.. values.Select(value => value.Time)], [.. values.Select(value => value.Value)]));
        Length = Math.Max(Length, values.Max(value => value.Time));
        return this;
    }

    /// <summary>Adds a method call with at most one argument, on the object that plays the clip or on a descendant.</summary>
    public AnimationClip Call(float time, string message, object? argument = null, string path = "")
    {
        var after = _calls.FindIndex(call => call.Time > time);
        _calls.Insert(after < 0 ? _calls.Count : after, new(time, path, message, argument));
        _callTimes = [.. _calls.Select(call => call.Time)];
        Length = Math.Max(Length, time);
        return this;
    }

    /// <summary>Applies the clip's values at that time to an object, without playing it.</summary>
    public void Sample(SceneObject on, float time) => new BoundClip(this, on).Apply(time, 1);

    public override string ToString() => Name;
}
