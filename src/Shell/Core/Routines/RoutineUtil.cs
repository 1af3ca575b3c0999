using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Common routines. Durations are in seconds of the frame clock, independent of the game's time scale.
/// </summary>
public static class RoutineUtil
{
    /// <summary>Zero or less doesn't wait for a frame.</summary>
    public static IEnumerator WaitForSeconds(float duration)
    {
        if (duration > 0) yield return Wait.Unscaled(duration);
    }

    /// <summary>
    /// Runs steps that others rely on: an exception is logged, and then <paramref name="mend"/> restores a usable
    /// state.
    /// </summary>
    public static IEnumerator Guarded(this Component host, IEnumerator steps, Action mend)
    {
        var work = host.StartRoutine(steps);
        yield return work.Outcome;
        if (work.Error is not { } error) yield break;
        host.World.Log.Error($"{host.GetType().Name}: {error}");
        mend();
    }

    /// <summary>
    /// Starts steps for which the caller waits later, so that several can run simultaneously. Adds no routine if they end
    /// in their first step.
    /// </summary>
    /// <returns>The added routine, or null.</returns>
    public static Routine? Launch(this Component host, IEnumerator steps, List<Routine> started)
    {
        if (host.StartRoutineFast(steps) is not { } routine) return null;
        started.Add(routine.SuppressErrorReport());
        return routine;
    }

    /// <summary>An empty routine, which doesn't take a frame.</summary>
    public static IEnumerator Nothing() { yield break; }

    public static IEnumerator DelayedInvoke(Action callback, float delay)
    {
        yield return WaitForSeconds(delay);
        callback();
    }

    public static IEnumerator Do(Action action)
    {
        action();
        yield break;
    }
}
