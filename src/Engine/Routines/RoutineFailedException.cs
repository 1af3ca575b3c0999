namespace Vantorial.Engine;

/// <summary>Thrown in a routine that waited for one that failed.</summary>
public sealed class RoutineFailedException(Routine routine, Exception inner)
    : Exception($"a routine of {routine.Owner.GetType().Name} failed: {inner.Message}", inner);
