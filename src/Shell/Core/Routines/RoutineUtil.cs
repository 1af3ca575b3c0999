using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Ready-made routines. Their seconds are those of the frame clock, whatever the rate of the game time.</summary>
public static class RoutineUtil
{
    /// <summary>Nothing to wait for costs no frame.</summary>
    public static IEnumerator WaitForSeconds(float duration)
    {
        if (duration > 0) yield return Wait.Unscaled(duration);
    }

    /// <summary>For steps that others rely on: an error is written down, and then mended as far as it goes.</summary>
    public static IEnumerator Guarded(this Component host, IEnumerator steps, Action mend)
    {
        var work = host.StartRoutine(steps);
        yield return work.Outcome;
        if (work.Error is not { } error) yield break;
        host.World.Log.Error($"{host.GetType().Name}: {error}");
        mend();
    }

    /// <summary>For who may have something to wait for: it costs no frame.</summary>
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
