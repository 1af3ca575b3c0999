namespace Vantorial.Engine;

/// <summary>
/// State that belongs to a routine instead of the thread, so that routines which take turns don't see each other's. It is
/// exchanged around every step. A new routine starts with the state of the code that starts it.
/// </summary>
public interface IRoutineState
{
    /// <summary>Returns the present state for a routine that is being started. Changes made by either side stay its own.</summary>
    object? Inherit();

    /// <summary>Makes this the present state and returns the former one. Null is the state outside of all routines at the start.</summary>
    object? Exchange(object? state);
}
