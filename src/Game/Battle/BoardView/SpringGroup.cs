using Vantorial.Engine;

namespace QV;

/// <summary>The state of an element of a <see cref="SpringGroup"/>. Positive values are wide; 2 and -2 are in motion.</summary>
public enum AnimateSpringElement
{
    AnimateIn = 2,
    IdleIn = 1,
    IdleOut = -1,
    AnimateOut = -2,
}

/// <summary>Widens and narrows the elements of a row.</summary>
public sealed class SpringGroup : Component, IUpdate
{
    private State[] _states = [];
    private LayoutGroup? _layout;

    /// <summary>Width by height of a wide element, and of a narrow one.</summary>
    [Set] public float MaxRatio { get; set; } = 1.2f;
    [Set] public float MinRatio { get; set; }

    [Set] public AspectFitter[] Fitters { get; set; } = [];

    /// <summary>From 0 to 1; and on the way back, from 1 to 0.</summary>
    [Set] public required Curve AnimateIn { get; init; }
    [Set] public required Curve AnimateOut { get; init; }

    /// <summary>Whether an element is wide or widening. A change in the middle of an animation keeps its progress.</summary>
    public bool this[int i]
    {
        get => _states[i].Element > 0;
        set
        {
            if (value != this[i]) _states[i].Element = value ? AnimateSpringElement.AnimateIn : AnimateSpringElement.AnimateOut;
        }
    }

    public bool IsAnimating()
    {
        foreach (var state in _states)
            if (Math.Abs((int)state.Element) == 2) return true;
        return false;
    }

    /// <summary>Resets all elements to narrow.</summary>
    public int RebuildStates()
    {
        _states = new State[Fitters.Length];
        Array.Fill(_states, new(AnimateSpringElement.AnimateOut, 0.0001f));
        return _states.Length;
    }

    public void Update()
    {
        if (_states.Length != Fitters.Length) RebuildStates();
        var moved = false;
        for (var i = 0; i < _states.Length; i++)
        {
            ref var state = ref _states[i];
            if (state.Element == AnimateSpringElement.AnimateOut)
            {
                state.Progress = Math.Clamp(state.Progress - Clock.Delta / AnimateOut.Length, 0, 1);
                SetWidth(i, AnimateOut.At((1 - state.Progress) * AnimateOut.Length));
                if (state.Progress == 0) state.Element = AnimateSpringElement.IdleOut;
            }
            else if (state.Element == AnimateSpringElement.AnimateIn)
            {
                state.Progress = Math.Clamp(state.Progress + Clock.Delta / AnimateIn.Length, 0, 1);
                SetWidth(i, AnimateIn.At(state.Progress * AnimateIn.Length));
                if (state.Progress == 1) state.Element = AnimateSpringElement.IdleIn;
            }
            else continue;
            moved = true;
        }
        if (!moved || _layout.Live() is not { } row) return;
        row.Enabled = false;
        row.Enabled = true;
    }

    protected override void OnCreated() => _layout = Get<LayoutGroup>();

    protected override void OnFirstFrame() => RebuildStates();

    private void SetWidth(int element, float part) => Fitters[element].AspectRatio = MinRatio + (MaxRatio - MinRatio) * part;

    private record struct State(AnimateSpringElement Element, float Progress);
}
