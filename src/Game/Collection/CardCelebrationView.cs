using Vantorial.Engine;

namespace QV;

/// <summary>
/// A show in which cards become others. The machine beside it plays: it waits until the cards are in their places, then for
/// the curtain, and tells how far it is.
/// </summary>
public sealed class CardCelebrationView : Component
{
    private Machine _hook = null!;

    /// <summary>Slots of what is given, in order.</summary>
    [Set] public List<SceneObject> InputCardRoots { get; init; } = [];

    /// <summary>Slots of what comes out of it.</summary>
    [Set] public List<SceneObject> OutputCardRoots { get; init; } = [];

    /// <summary>Places that the show passes on its way.</summary>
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

    /// <summary>What flies learns its way now: from the first card to its successor.</summary>
    public void ReadyForAnimation()
    {
        if (InputCardRoots is [var from, ..] && OutputCardRoots is [var to, ..])
            foreach (var flier in Object.GetAllBelow<IPointToPoint>(inactiveToo: true)) flier.SetStartEnd(from.Transform.Position, to.Transform.Position);
        _hook.Send("Ready-Animation");
    }

    public void StartAnimation() => _hook.Send("Start-Animation");

    /// <summary>The machine says so.</summary>
    public void OnStateEnter(State state)
    {
        CurrentState = state;
        StateChangeCallback?.Invoke(state);
    }

    protected override void OnCreated() => _hook = Object.Need<Machine>();
}
