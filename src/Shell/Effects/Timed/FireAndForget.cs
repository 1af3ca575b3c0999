using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps itself, or its whole object, until every routine that it was given has ended.</summary>
public sealed class FireAndForget : Component
{
    private bool _destroy;

    /// <summary>Routines that still run.</summary>
    public int Waiting { get; private set; }

    public void AddRoutine(Routine routine, bool destroyWhenComplete)
    {
        if (destroyWhenComplete) SetDestroy();
        StartRoutine(WaitAndDestroy(routine));
    }

    /// <summary>The object goes too.</summary>
    public void SetDestroy() => _destroy = true;

    private IEnumerator WaitAndDestroy(Routine routine)
    {
        Waiting++;
        // One that fails is over as well: it has been reported already.
        yield return routine.Outcome;
        if (--Waiting > 0) yield break;
        if (_destroy) Object.Destroy();
        else Destroy();
    }
}
