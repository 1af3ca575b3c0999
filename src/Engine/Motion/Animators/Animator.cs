using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Plays the clips of a state graph; parameters control the transitions. Restarts when its object is activated.</summary>
public sealed class Animator : Component, IAnimated, IContentCheck
{
    private AnimatorGraph? _graph;
    private float[] _values = [];
    private LayerRun[] _layers = [];
    private bool _begun;

    [Set]
    public AnimatorGraph? Graph
    {
        get => _graph;
        set
        {
            if (_graph == value) return;
            LeaveStates();
            _graph = value;
            _values = new float[value?.Parameters.Count ?? 0];
            _layers = value is null ? [] : [.. value.Layers.Select(layer => new LayerRun(this, layer))];
            ResetParameters();
            if (IsRunning) EnterFirstStates();
        }
    }

    /// <summary>At 0 the animation stops, but parameters can still be set.</summary>
    [Set] public float Speed { get; set; } = 1;

    /// <summary>The object's rotation in the world after the last animation step, without later changes by other code.</summary>
    public Quaternion RootRotation { get; private set; } = Quaternion.Identity;

    /// <summary>Returns the current state of a layer, or null if the animator has no graph or hasn't started.</summary>
    public AnimatorState? State(int layer = 0) => layer < _layers.Length ? _layers[layer].State : null;

    /// <summary>Returns the played part of the state's clip, from 0 to 1. Looping clips restart at 0.</summary>
    public float Progress(int layer = 0) => layer < _layers.Length ? _layers[layer].Progress : 0;

    public bool GetBool(string name) => GetFloat(name) != 0;

    public float GetFloat(string name) => Find(name) is >= 0 and var index ? _values[index] : 0;

    public void SetBool(string name, bool value) => SetFloat(name, value ? 1 : 0);

    public void SetFloat(string name, float value)
    {
        if (Find(name) is >= 0 and var index) _values[index] = value;
    }

    public void SetTrigger(string name) => SetFloat(name, 1);

    public void ResetTrigger(string name) => SetFloat(name, 0);

    /// <summary>Switches to a state immediately, without a transition.</summary>
    public void Play(string state, float fade = 0)
    {
        foreach (var layer in _layers)
        {
            if (layer.Find(state) is not { } found) continue;
            if (!_begun) EnterFirstStates(except: layer);
            layer.Enter(found, fade);
            return;
        }
        World.Log.Warning($"the animator on \"{Object.Path}\" has no state {state}");
    }

    /// <summary>Returns this animator's first behaviour of that type in any state, or null.</summary>
    public T? GetBehaviour<T>() where T : StateBehaviour
    {
        foreach (var layer in _layers)
            if (layer.Behaviours.OfType<T>().FirstOrDefault() is { } found) return found;
        return null;
    }

    IEnumerable<string> IContentCheck.FindMistakes() =>
        (_graph?.Layers ?? []).SelectMany(layer => layer.States).Select(state => state.Clip).OfType<AnimationClip>()
            .SelectMany(clip => BoundClip.FindMistakes(clip, Object));

    void IAnimated.Animate(float seconds)
    {
        var graph = _graph;
        for (var i = 0; i < _layers.Length && _graph == graph && IsRunning; i++) _layers[i].Step(seconds * Speed);
        RootRotation = Transform.Rotation;
    }

    protected override void OnEnabled()
    {
        World.Motion.Add(this);
        RootRotation = Transform.Rotation;
        if (!_begun) EnterFirstStates();
    }

    protected override void OnDisabled()
    {
        World.Motion.Remove(this);
        // Disabling only the component pauses the animation.
        if (Object.ActiveInTree) return;
        LeaveStates();
        ResetParameters();
    }

    private void EnterFirstStates(LayerRun? except = null)
    {
        _begun = _graph is not null;
        foreach (var layer in _layers)
            if (layer != except) layer.Enter(layer.First, 0);
    }

    private void LeaveStates()
    {
        _begun = false;
        foreach (var layer in _layers) layer.Leave();
    }

    private void ResetParameters()
    {
        for (var i = 0; i < _values.Length; i++) _values[i] = _graph!.Parameters[i].Start;
    }

    private int Find(string name)
    {
        var index = _graph?.FindParameter(name) ?? -1;
        if (index < 0) World.Log.Warning($"the animator on \"{Object.Path}\" has no parameter {name}");
        return index;
    }

    private bool IsOpen(AnimatorTransition transition, float progress)
    {
        if (transition.After is { } after && progress < after) return false;
        for (var i = 0; i < transition.Parameters.Length; i++)
            if (!transition.When[i].Holds(_values[transition.Parameters[i]])) return false;
        return true;
    }

    private void UseTriggers(AnimatorTransition transition)
    {
        foreach (var parameter in transition.Parameters)
            if (_graph!.Parameters[parameter].Kind == AnimatorParameterKind.Trigger) _values[parameter] = 0;
    }

    /// <summary>The current state of one layer.</summary>
    private sealed class LayerRun
    {
        private readonly Animator _animator;
        private readonly AnimatorLayer _layer;
        private readonly Dictionary<AnimatorState, StateRun> _states = [];
        private StateRun _run = null!;
        private Playhead _playhead;
        private float _fade, _faded;
        private bool _hasLooped, _isBound, _isSettled;
        private int _entered;

        public AnimatorState? State { get; private set; }
        public AnimatorState First => _layer.States[0];
        public IEnumerable<StateBehaviour> Behaviours => _states.Values.SelectMany(state => state.Behaviours);

        /// <summary>States without a clip count as finished.</summary>
        public float Progress => _run.Clip is null || _playhead.Length <= 0 || _playhead.Ended ? 1 : _playhead.Time / _playhead.Length;

        public LayerRun(Animator animator, AnimatorLayer layer)
        {
            (_animator, _layer) = (animator, layer);
            foreach (var state in layer.States) _states[state] = new StateRun([.. state.Behaviours.Select(make => make())]);
        }

        public AnimatorState? Find(string name) => _layer.Find(name);

        public void Enter(AnimatorState state, float fade)
        {
            Leave();
            State = state;
            // Nothing needs to be reset before the first state was played.
            _isSettled = !_isBound;
            if (!_isBound) Bind();
            _run = _states[state];
            _run.Clip?.CaptureCurrent();
            foreach (var track in _run.UnanimatedFields) track.CaptureCurrent();
            _playhead = new Playhead(state.Clip?.Length ?? 0, state.Clip?.Loops ?? false);
            _fade = fade;
            _faded = 0;
            _hasLooped = false;
            _entered = 0;
            // A behaviour may switch to another state; the remaining ones must not be entered then.
            while (State == state && _entered < _run.Behaviours.Length) _run.Behaviours[_entered++].Enter(_animator, state);
        }

        public void Leave()
        {
            if (State is not { } left) return;
            State = null;
            for (var i = 0; i < _entered; i++) _run.Behaviours[i].Leave(_animator, left);
        }

        public void Step(float seconds)
        {
            if (State is not { } state) return;
            _faded += seconds;
            if (!Advance(state, seconds * state.Speed)) return;
            foreach (var behaviour in _run.Behaviours)
            {
                behaviour.Update(_animator, state);
                if (State != state) return;
            }
            if (FindTransition(state) is { } transition)
            {
                _animator.UseTriggers(transition);
                Enter(transition.Target, transition.Fade);
            }
            var weight = _faded < _fade ? _faded / _fade : 1;
            _run.Clip?.Apply(_playhead.Time, weight);
            if (_isSettled) return;
            foreach (var track in _run.UnanimatedFields) track.RestoreInitial(weight);
            _isSettled = weight >= 1;
        }

        /// <summary>Binds all clips at once, so that they capture the initial values before any clip changes them.</summary>
        private void Bind()
        {
            _isBound = true;
            foreach (var (state, run) in _states)
                if (state.Clip is { } clip) run.Clip = new BoundClip(clip, _animator.Object);
            var fields = new List<BoundClip.Track>();
            foreach (var track in _states.Values.SelectMany(run => run.Clip?.Tracks ?? []))
                if (!fields.Exists(track.IsSameField)) fields.Add(track);
            foreach (var run in _states.Values)
                run.UnanimatedFields = [.. fields.Where(field => run.Clip?.Tracks.Any(field.IsSameField) != true)];
        }

        /// <returns>Whether the layer is still in the same state after the clip's calls.</returns>
        private bool Advance(AnimatorState state, float seconds)
        {
            if (_run.Clip is not { } clip) return true;
            var before = _playhead.Time;
            _playhead.Advance(seconds);
            while (_playhead.Pass(clip.Clip.CallTimes) is >= 0 and var call)
            {
                clip.Call(call);
                if (State != state) return false;
            }
            _hasLooped |= _playhead.Time < before;
            return true;
        }

        private AnimatorTransition? FindTransition(AnimatorState state)
        {
            var progress = _hasLooped ? 1 : Progress;
            return FindTransition(_layer.FromAnywhere, progress, except: state) ?? FindTransition(state.Transitions, progress, except: null);
        }

        private AnimatorTransition? FindTransition(IReadOnlyList<AnimatorTransition> transitions, float progress, AnimatorState? except)
        {
            for (var i = 0; i < transitions.Count; i++)
                if (transitions[i].Target != except && _animator.IsOpen(transitions[i], progress)) return transitions[i];
            return null;
        }
    }

    /// <summary>The data of a state that belongs to one animator.</summary>
    private sealed class StateRun(StateBehaviour[] behaviours)
    {
        public StateBehaviour[] Behaviours => behaviours;
        public BoundClip? Clip { get; set; }

        /// <summary>Fields that are animated by other states but not by this one. They return to their initial values.</summary>
        public BoundClip.Track[] UnanimatedFields { get; set; } = [];
    }
}
