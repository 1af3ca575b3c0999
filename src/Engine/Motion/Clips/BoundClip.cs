using System.Numerics;
using System.Reflection;

namespace Vantorial.Engine;

/// <summary>A clip with the fields that it writes on one object, looked up once.</summary>
internal sealed class BoundClip
{
    private readonly SceneObject _root;
    private readonly List<NumberTrack> _numbers = [];
    private readonly List<StepTrack> _steps = [];

    public AnimationClip Clip { get; }

    /// <summary>What the clip moves but the object lacks is told once, and left out.</summary>
    public BoundClip(AnimationClip clip, SceneObject root)
    {
        (Clip, _root) = (clip, root);
        foreach (var group in clip.Curves.GroupBy(curve => curve.Target with { Channel = 0 }))
        {
            var (owner, problem) = FindOwner(group.Key);
            if (owner is not null && NumberPort.Find(owner.GetType(), group.Key.Member) is { } port)
                _numbers.Add(new NumberTrack(owner, port, group));
            else
                Complain(group.Key, problem ?? "which holds no numbers");
        }
        foreach (var steps in clip.Steps)
        {
            var (owner, problem) = FindOwner(steps.Target);
            if (owner is not null && NumberPort.FindMember(owner.GetType(), steps.Target.Member) is { } member)
                _steps.Add(new StepTrack(owner, member, steps));
            else
                Complain(steps.Target, problem ?? "which is not there");
        }
    }

    /// <summary>What the fields hold now is what a weight below 1 mixes with.</summary>
    public void Remember()
    {
        foreach (var track in _numbers) track.Remember();
        foreach (var track in _steps) track.Last = -1;
    }

    /// <summary>Gives the fields back what was remembered, as the ground for several clips that each weigh something.</summary>
    public void Restore()
    {
        foreach (var track in _numbers) track.Restore();
    }

    /// <param name="weight">1 writes the clip's values; less mixes them with what was remembered.</param>
    public void Apply(float time, float weight)
    {
        foreach (var track in _numbers) track.Apply(time, weight);
        if (weight <= 0) return;
        foreach (var track in _steps) track.Apply(time);
    }

    public void Call(int number)
    {
        var call = Clip.Calls[number];
        var to = call.Path == "" ? _root : _root.Find(call.Path);
        if (to.IsAlive()) to.Send(call.Message, call.Argument, required: true);
    }

    private (EngineObject? Owner, string? Problem) FindOwner(ClipTarget target)
    {
        var at = target.Path == "" ? _root : _root.Find(target.Path);
        if (!at.IsAlive()) return (null, "but has no such object below it");
        if (target.Component == "Object") return (at, null);
        foreach (var component in at.Components)
            for (var type = component.GetType(); type != typeof(Component) && type is not null; type = type.BaseType)
                if (type.Name == target.Component && component.IsAlive()) return (component, null);
        return (null, $"but has no {target.Component} there");
    }

    private void Complain(ClipTarget target, string problem) =>
        _root.World.Log.Error($"the clip {Clip.Name} moves {target} on \"{_root.Path}\", {problem}");

    private sealed class NumberTrack(EngineObject owner, NumberPort port, IEnumerable<ClipCurve> curves)
    {
        private readonly (int Channel, Curve Curve)[] _curves = [.. curves.Select(curve => (Math.Max(0, curve.Target.Channel), curve.Curve))];
        private readonly bool _turns = port.ValueType == typeof(Quaternion);
        private Vector4 _former = port.Get(owner);

        public void Remember() => _former = port.Get(owner);

        public void Restore()
        {
            if (owner.IsAlive()) port.Set(owner, _former);
        }

        public void Apply(float time, float weight)
        {
            if (!owner.IsAlive()) return;
            var former = weight < 1 ? _former : port.Get(owner);
            // A rotation is written in degrees about its axes, all three of them.
            var value = _turns ? Vector4.Zero : former;
            foreach (var (channel, curve) in _curves) value[channel] = curve.At(time);
            if (_turns) value = Rotation(value);
            if (weight < 1) value = _turns ? Mix(former, value, weight) : Vector4.Lerp(former, value, weight);
            port.Set(owner, value);
        }

        private static Vector4 Rotation(Vector4 degrees) => Quaternion.CreateFromYawPitchRoll(
            float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z)).AsVector4();

        private static Vector4 Mix(Vector4 from, Vector4 to, float part) =>
            Quaternion.Slerp(from.AsQuaternion(), to.AsQuaternion(), part).AsVector4();
    }

    private sealed class StepTrack(EngineObject owner, MemberInfo member, ClipSteps steps)
    {
        /// <summary>The value that was written last, by its number.</summary>
        public int Last { get; set; } = -1;

        public void Apply(float time)
        {
            var now = steps.Times.Length - 1;
            while (now > 0 && steps.Times[now] > time) now--;
            if (now == Last || !owner.IsAlive()) return;
            Last = now;
            if (member is PropertyInfo property) property.SetValue(owner, steps.Values[now]);
            else ((FieldInfo)member).SetValue(owner, steps.Values[now]);
        }
    }
}
