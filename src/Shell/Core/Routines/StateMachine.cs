using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A state machine that runs as one routine. Each step runs the routine of the transition from the current state to
/// the next one, and that routine chooses the following state. The first transition is from the start state to
/// itself.
/// </summary>
public abstract class StateMachine<T> : Component where T : notnull
{
    private readonly Dictionary<(T From, T To), Func<StateMachine<T>, IEnumerator>> _transitionHandlers = [];
    private T _nextState = default!;

    public required T StartState { get; set; }
    public required T EndState { get; set; }
    public required T ErrorState { get; set; }
    public T CurrentState { get; set; } = default!;

    public void AddStateTransition(T from, T to, Func<StateMachine<T>, IEnumerator> handler) => _transitionHandlers.Add((from, to), handler);

    public void TransitionToState(T state) => _nextState = state;

    public IEnumerator Run()
    {
        World.Log.Info("QKStateMachine Run");
        _nextState = CurrentState = StartState;
        while (!_nextState.Equals(EndState) && !_nextState.Equals(ErrorState))
        {
            var previous = CurrentState;
            if (!previous.Equals(_nextState)) World.Log.Info($"Transitioning from {previous} to  {_nextState}");
            CurrentState = _nextState;
            if (_transitionHandlers.TryGetValue((previous, CurrentState), out var handler))
            {
                yield return StartRoutine(handler(this));
                continue;
            }
            World.Log.Error($"No transition registered for transition from {previous} to {CurrentState}");
            _nextState = ErrorState;
        }
    }
}
