namespace Vantorial.Engine;

/// <summary>
/// State that is local to a routine instead of the thread. It is swapped around every step, so that interleaved
/// routines don't see each other's state. A new routine inherits the state of its creator.
/// </summary>
public interface IRoutineState
{
    /// <summary>Returns the current state for a new routine. Later changes on either side don't affect the other.</summary>
    object? Inherit();

    /// <summary>Sets the current state and returns the previous one. Null is the initial state outside of all routines.</summary>
    object? Exchange(object? state);
}
