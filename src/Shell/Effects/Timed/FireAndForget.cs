using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Destroys itself, or its whole object, when all routines that it was given have ended.</summary>
public sealed class FireAndForget : Component
{
    private bool _destroy;

    /// <summary>The number of routines that still run.</summary>
    public int Waiting { get; private set; }

    public void AddRoutine(Routine routine, bool destroyWhenComplete)
    {
        if (destroyWhenComplete) SetDestroy();
        StartRoutine(WaitAndDestroy(routine));
    }

    /// <summary>Destroys the object too, not just this component.</summary>
    public void SetDestroy() => _destroy = true;

    private IEnumerator WaitAndDestroy(Routine routine)
    {
        Waiting++;
        // A failed routine counts as ended; the error has been logged already.
        yield return routine.Outcome;
        if (--Waiting > 0) yield break;
        if (_destroy) Object.Destroy();
        else Destroy();
    }
}
