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

public static class FireAndForgetExtensions
{
    /// <summary>The object stays at least until the routine has ended.</summary>
    /// <returns>The same routine.</returns>
    public static Routine FireAndForget(this SceneObject? go, Routine routine, bool destroyWhenComplete)
    {
        if (!go.IsAlive())
        {
            World.Current.Log.Warning("FireAndForget: the target was null");
            return routine;
        }
        var runner = go.Get<FireAndForget>() is { Waiting: > 0 } busy ? busy : go.Add<FireAndForget>();
        runner.AddRoutine(routine, destroyWhenComplete);
        return routine;
    }

    /// <summary>Destroys the object as soon as nothing is left to wait for.</summary>
    public static void FireAndForget(this SceneObject go)
    {
        if (go.Get<FireAndForget>() is { Waiting: > 0 } busy) busy.SetDestroy();
        else go.Destroy();
    }
}
