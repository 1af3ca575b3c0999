/*
 * Writes a clip's values and calls into the object tree below one root object. The constructor
 * resolves the targets once through Find and makes tracks, which hold the owner, the value read at
 * binding and the value to blend with. For weights below 1, a player first calls RestoreInitial on
 * its clips, then CaptureCurrent and Apply on one clip after another, so that a later clip is
 * mixed over the result of the earlier ones. Calls aren't bound; Call looks up their object when
 * they are due. FindMistakes does similar lookups, but collects texts and makes no tracks.
 */
using System.Numerics;
using System.Reflection;

namespace Vantorial.Engine;

/// <summary>A clip bound to the members of one object. They are looked up only once.</summary>
internal sealed class BoundClip
{
    private readonly SceneObject _root;
    private readonly List<Track> _tracks = [];

    public AnimationClip Clip { get; }
    public IReadOnlyList<Track> Tracks => _tracks;

    /// <summary>Logs and skips targets that the object doesn't have.</summary>
    public BoundClip(AnimationClip clip, SceneObject root)
    {
        (Clip, _root) = (clip, root);
        // Curves for components of the same member share one track, so the member is read and
        // written once per Apply. With the channel set to 0, position.x, position.y and plain
        // position give equal keys; the curves in the group keep their own channels.
        foreach (var group in clip.Curves.GroupBy(curve => curve.Target with { Channel = 0 }))
            if (Find(clip, root, group.Key, LogError) is var (owner, member))
            {
                // Find has already shown that the member exists, so a null port means that its
                // type isn't one of those that NumberPort converts.
                if (NumberPort.Find(owner.GetType(), group.Key.Member) is { } port) _tracks.Add(new NumberTrack(owner, member, port, group));
                else LogError($"the clip {clip.Name} moves {group.Key}, which holds no numbers");
            }
        foreach (var steps in clip.Steps)
            if (Find(clip, root, steps.Target, LogError) is var (owner, member)) _tracks.Add(new StepTrack(owner, member, steps));
    }

    /// <summary>Returns an error for each target and call that the object doesn't have.</summary>
    public static List<string> FindMistakes(AnimationClip clip, SceneObject root)
    {
        var mistakes = new List<string>();
        // Without the channel, several curves on the components of one missing vector lead to a
        // single message.
        foreach (var target in clip.Curves.Select(curve => curve.Target with { Channel = 0 }).Concat(clip.Steps.Select(steps => steps.Target)).Distinct())
            Find(clip, root, target, mistakes.Add);
        foreach (var call in clip.Calls)
        {
            var to = call.Path == "" ? root : root.Find(call.Path);
            if (!to.IsAlive()) mistakes.Add($"the clip {clip.Name} calls {call.Message} on {call.Path}, but there is no such object below it");
            else if (Message.FindMistake(to.Name, to.Components.Select(component => component.GetType()), call.Message, call.Argument as string) is { } mistake)
                mistakes.Add($"the clip {clip.Name} has an invalid call: {mistake}");
        }
        return mistakes;
    }

    /// <summary>
    /// Must come before Apply if the weight is below 1. At full weight, number tracks don't use the
    /// captured value.
    /// </summary>
    public void CaptureCurrent()
    {
        foreach (var track in _tracks) track.CaptureCurrent();
    }

    /// <summary>Restores the initial values. Several weighted clips are then blended on top of them.</summary>
    public void RestoreInitial()
    {
        foreach (var track in _tracks) track.RestoreInitial(1);
    }

    /// <param name="weight">1 writes the clip's values; lower values blend them with the captured ones.</param>
    public void Apply(float time, float weight)
    {
        foreach (var track in _tracks) track.Apply(time, weight);
    }

    /// <summary>
    /// The number is an index into Clip.Calls, which has the same order as Clip.CallTimes, where
    /// the playhead finds it.
    /// </summary>
    public void Call(int number)
    {
        var call = Clip.Calls[number];
        // The path is resolved at each call, so objects added or removed after binding are taken
        // into account. A missing one only causes a warning, and the clip goes on.
        var to = call.Path == "" ? _root : _root.Find(call.Path);
        if (to.IsAlive()) to.Send(call.Message, call.Argument, required: true);
        else _root.World.Log.Warning($"the clip {Clip.Name} calls {call.Message} on \"{_root.Path}/{call.Path}\", which is not there");
    }

    /// <summary>
    /// Resolves path, component and member in that order. If a step fails, the report names that
    /// step, and the result is null.
    /// </summary>
    private static (EngineObject Owner, MemberInfo Member)? Find(AnimationClip clip, SceneObject root, ClipTarget target, Action<string> report)
    {
        var found = target.Path == "" ? root : root.Find(target.Path);
        var owner = found.IsAlive() ? FindOwner(found, target.Component) : null;
        var member = owner is null ? null : NumberPort.FindMember(owner.GetType(), target.Member);
        if (member is not null) return (owner!, member);
        report($"the clip {clip.Name} moves {target}, {(!found.IsAlive() ? "but there is no such object below it"
            : owner is null ? $"but has no {target.Component} there"
            : "which is not there")}");
        return null;
    }

    /// <summary>
    /// Finds the object that declares the animated member. The name "Object" stands for the scene
    /// object itself. Other names are compared with the component's type and its base types below
    /// Component, so a clip written for a base class also works with a derived component. The first
    /// living match in component order is used.
    /// </summary>
    internal static EngineObject? FindOwner(SceneObject sceneObject, string name)
    {
        if (name == "Object") return sceneObject;
        foreach (var component in sceneObject.Components)
            for (var type = component.GetType(); type != typeof(Component) && type is not null; type = type.BaseType)
                if (type.Name == name && component.IsAlive()) return component;
        return null;
    }

    private void LogError(string problem) => _root.World.Log.Error($"\"{_root.Path}\": {problem}");

    /// <summary>One animated member.</summary>
    internal abstract class Track(EngineObject owner, MemberInfo member)
    {
        protected EngineObject Owner { get; } = owner;
        protected MemberInfo Member { get; } = member;

        public bool IsSameField(Track other) => Owner == other.Owner && other.Member == Member;

        /// <summary>Captures the current value, with which a weight below 1 is blended.</summary>
        public abstract void CaptureCurrent();

        /// <summary>Blends the captured value with the initial one, from before the clip was bound.</summary>
        public abstract void RestoreInitial(float weight);

        public abstract void Apply(float time, float weight);
    }

    private sealed class NumberTrack(EngineObject owner, MemberInfo member, NumberPort port, IEnumerable<ClipCurve> curves) : Track(owner, member)
    {
        /// <summary>
        /// If two curves of the clip reach the same channel, both are kept, and the later one
        /// overrides the earlier one in Apply.
        /// </summary>
        private readonly (int Channel, Curve Curve)[] _curves =
            [.. curves.SelectMany(curve => Channels(curve, port), (curve, channel) => (channel, curve.Curve))];
        /// <summary>
        /// The port holds a rotation as a quaternion but curves give degrees, so a rotation can't
        /// be blended channel by channel.
        /// </summary>
        private readonly bool _turns = port.ValueType == typeof(Quaternion);
        private readonly Vector4 _initial = port.Get(owner);
        private Vector4 _captured = port.Get(owner);

        public override void CaptureCurrent() => _captured = port.Get(Owner);

        public override void RestoreInitial(float weight)
        {
            if (!Owner.IsAlive()) return;
            // Read again so that components without a curve keep what other code has written to
            // them since.
            var value = port.Get(Owner);
            if (_turns) value = Mix(_captured, _initial, weight);
            else foreach (var (channel, _) in _curves) value[channel] = float.Lerp(_captured[channel], _initial[channel], weight);
            port.Set(Owner, value);
        }

        public override void Apply(float time, float weight)
        {
            if (!Owner.IsAlive()) return;
            // Vector components without a curve keep their value; a rotation is always written as a whole.
            var value = _turns ? Vector4.Zero : port.Get(Owner);
            // For a rotation, this only collects degrees, and axes without a curve stay at 0; the
            // weight is applied once, in Mix below. Other values are blended here: captured 2,
            // curve 6 and weight 0.25 give 3.
            foreach (var (channel, curve) in _curves)
                value[channel] = _turns || weight >= 1 ? curve.At(time) : float.Lerp(_captured[channel], curve.At(time), weight);
            if (_turns) value = Mix(_captured, Rotation(value), weight);
            port.Set(Owner, value);
        }

        /// <summary>Without a component, a curve applies to all numbers of a vector, or to the rotation around Z.</summary>
        private static int[] Channels(ClipCurve curve, NumberPort port) =>
            curve.Target.Channel >= 0 ? [curve.Target.Channel] : port.ValueType == typeof(Quaternion) ? [2] : [.. Enumerable.Range(0, port.Count)];

        /// <summary>
        /// The method expects yaw, pitch and roll, which are the angles about Y, X and Z, hence the
        /// order of the arguments.
        /// </summary>
        private static Vector4 Rotation(Vector4 degrees) => Quaternion.CreateFromYawPitchRoll(
            float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z)).AsVector4();

        /// <summary>
        /// At full weight the target is returned as it is, without the rounding of an
        /// interpolation.
        /// </summary>
        private static Vector4 Mix(Vector4 from, Vector4 to, float part) =>
            part >= 1 ? to : Quaternion.Slerp(from.AsQuaternion(), to.AsQuaternion(), part).AsVector4();
    }

    private sealed class StepTrack(EngineObject owner, MemberInfo member, ClipSteps steps) : Track(owner, member)
    {
        private readonly object? _initial = member is PropertyInfo property ? property.GetValue(owner) : ((FieldInfo)member).GetValue(owner);

        /// <summary>The index of the last written value.</summary>
        private int _last = -1;

        /// <summary>
        /// These values can't be blended, so there is nothing to store. Forgetting the last index
        /// makes the next Apply write its value again, which is needed because RestoreInitial or
        /// another clip may have replaced it.
        /// </summary>
        public override void CaptureCurrent() => _last = -1;

        /// <summary>
        /// A partial weight does nothing, as there is no value in between. The last index stays, so
        /// CaptureCurrent has to follow before Apply writes the same step again.
        /// </summary>
        public override void RestoreInitial(float weight)
        {
            if (weight >= 1 && Owner.IsAlive()) Write(_initial);
        }

        public override void Apply(float time, float weight)
        {
            // Searches backwards for the last step that has begun: with times 0, 1, 2, a time of
            // 1.5 gives index 1. Before the first time, index 0 is used. Of several steps at the
            // same time, the last one is used.
            var now = steps.Times.Length - 1;
            while (now > 0 && steps.Times[now] > time) now--;
            // Writing only when the step changes avoids needless reflection and leaves alone what
            // game code sets between two steps. Any weight above 0 writes the full value.
            if (now == _last || weight <= 0 || !Owner.IsAlive()) return;
            _last = now;
            Write(steps.Values[now]);
        }

        private void Write(object? value)
        {
            if (Member is PropertyInfo property) property.SetValue(Owner, value);
            else ((FieldInfo)Member).SetValue(Owner, value);
        }
    }
}
