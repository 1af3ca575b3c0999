namespace Vantorial.Engine;

/// <summary>
/// Writes fields of components over time and calls their operations at moments. It names what it moves from the
/// object that plays it: "Sprite.color.a" is its own, "face/eyes/Transform.position" belongs to an object below.
/// </summary>
public sealed class AnimationClip(string name)
{
    private readonly List<ClipCurve> _curves = [];
    private readonly List<ClipSteps> _steps = [];
    private readonly List<ClipCall> _calls = [];
    private float[] _callTimes = [];

    public string Name { get; } = name;

    /// <summary>As long as its longest track; longer, if set so.</summary>
    public float Length { get; set; }

    public bool Loops { get; set; }

    internal IReadOnlyList<ClipCurve> Curves => _curves;
    internal IReadOnlyList<ClipSteps> Steps => _steps;
    internal IReadOnlyList<ClipCall> Calls => _calls;
    internal ReadOnlySpan<float> CallTimes => _callTimes;

    /// <summary>A number, a switch, or one of the numbers of a vector, a colour (r, g, b, a) or a rotation (degrees about x, y, z).</summary>
    public AnimationClip Move(string target, Curve curve)
    {
        _curves.Add(new(ClipTarget.Parse(target), curve));
        Length = Math.Max(Length, curve.Length);
        return this;
    }

    /// <summary>Anything else, which jumps from one value to the next.</summary>
    /// <param name="values">In the order of their times.</param>
    public AnimationClip Switch(string target, params (float Time, object? Value)[] values)
    {
        _steps.Add(new(ClipTarget.Parse(target), [.. values.Select(value => value.Time)], [.. values.Select(value => value.Value)]));
        Length = Math.Max(Length, values.Max(value => value.Time));
        return this;
    }

    /// <summary>Sends a message with at most one value to an object below, or to the playing one.</summary>
    public AnimationClip Call(float time, string message, object? argument = null, string path = "")
    {
        var after = _calls.FindIndex(call => call.Time > time);
        _calls.Insert(after < 0 ? _calls.Count : after, new(time, path, message, argument));
        _callTimes = [.. _calls.Select(call => call.Time)];
        Length = Math.Max(Length, time);
        return this;
    }

    /// <summary>Shows the clip's values of that time on an object, without playing it.</summary>
    public void Sample(SceneObject on, float time) => new BoundClip(this, on).Apply(time, 1);

    public override string ToString() => Name;
}
