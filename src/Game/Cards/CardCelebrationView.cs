using Vantorial.Engine;

namespace QV;

/// <summary>
/// An animation in which cards turn into others. The state machine beside it runs it: it waits until the cards are
/// placed, then for the start signal, and reports its progress.
/// </summary>
public sealed class CardCelebrationView : Component
{
    private Machine _hook = null!;

    /// <summary>The slots of the input cards, in order.</summary>
    [Set] public List<SceneObject> InputCardRoots { get; init; } = [];

    /// <summary>The slots of the output cards.</summary>
    [Set] public List<SceneObject> OutputCardRoots { get; init; } = [];

    /// <summary>Further places of the animation. The model moves them to objects of the screen below.</summary>
    [Set] public List<LayoutRect> WaypointTransforms { get; init; } = [];

    public Action<State>? StateChangeCallback { get; set; }
    public State CurrentState { get; private set; } = State.None;

    public enum State
    {
        None = -1,
        Idle = 0,
        Animating = 1,
        Finished = 2,
    }

    /// <summary>Sets the start and the end of moving objects: from the first card to the result.</summary>
    public void ReadyForAnimation()
    {
        if (InputCardRoots is [var from, ..] && OutputCardRoots is [var to, ..])
            foreach (var flier in Object.GetAllBelow<IPointToPoint>(inactiveToo: true)) flier.SetStartEnd(from.Transform.Position, to.Transform.Position);
        _hook.Send("Ready-Animation");
    }

    public void StartAnimation() => _hook.Send("Start-Animation");

    /// <summary>Called by the state machine.</summary>
    public void OnStateEnter(State state)
    {
        CurrentState = state;
        StateChangeCallback?.Invoke(state);
    }

    /// <summary>Ends the fast motion that SKIP has started. For state machines.</summary>
    public void RestoreSpeed() => World.Clock.Rate = 1;

    protected override void OnCreated() => _hook = Object.Need<Machine>();
}
