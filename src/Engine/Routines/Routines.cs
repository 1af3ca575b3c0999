using System.Collections;

namespace Vantorial.Engine;

/// <summary>Steps all started routines, once per frame, in the order in which they were started.</summary>
public sealed class Routines
{
    private readonly List<Routine?> _running = [];
    private readonly Queue<Routine> _goingOn = new();
    private bool _resuming;
    private int _holes;

    internal World World { get; }
    internal Clock Clock => World.Clock;

    internal Routines(World world) => World = world;

    /// <summary>Runs the first step now, inside the call.</summary>
    public Routine Start(Component owner, IEnumerator steps)
    {
        if (!owner.IsAlive() || !owner.Object.ActiveInTree)
            throw new InvalidOperationException(
                $"{owner.GetType().Name} can't start a routine: \"{(owner.IsAlive() ? owner.Object.Path : "its object")}\" is {(owner.IsAlive() ? "not active" : "gone")}");
        var routine = new Routine(owner, steps);
        routine.Slot = _running.Count;
        _running.Add(routine);
        (owner.Routines ??= []).Add(routine);
        routine.Step(this);
        ServeWaiting();
        return routine;
    }

    public void Stop(Routine? routine) => routine?.StopNow(this);

    public void StopAll(Component owner)
    {
        if (owner.Routines is not { Count: > 0 } mine) return;
        foreach (var routine in mine.ToArray()) routine.StopNow(this);
    }

    internal void Resume()
    {
        Compact();
        _resuming = true;
        // Who is started from here on had its step already.
        var count = _running.Count;
        for (var i = 0; i < count; i++)
        {
            if (_running[i] is not { } routine || !IsDue(routine)) continue;
            routine.Step(this);
            if (_goingOn.Count > 0) Serve();
        }
        _resuming = false;
        ServeWaiting();
    }

    internal void ResumeAtEndOfFrame()
    {
        var count = _running.Count;
        for (var i = 0; i < count; i++)
            if (_running[i] is { WaitsForEndOfFrame: true } routine) routine.Step(this);
        ServeWaiting();
    }

    /// <summary>What this one waited for has ended; it goes on in the same frame, but not inside the other's step.</summary>
    internal void GoOn(Routine routine) => _goingOn.Enqueue(routine);

    internal void Forget(Routine routine)
    {
        if (routine.Slot < 0) return;
        _running[routine.Slot] = null;
        routine.Slot = -1;
        _holes++;
        routine.Owner.Routines?.Remove(routine);
    }

    private bool IsDue(Routine routine)
    {
        try { return routine.IsDue(Clock); }
        catch (Exception error)
        {
            routine.StopNow(this);
            World.Report(error, routine.Owner);
            return false;
        }
    }

    private void ServeWaiting()
    {
        if (!_resuming) Serve();
    }

    private void Serve()
    {
        while (_goingOn.TryDequeue(out var routine))
            if (!routine.Ended) routine.Step(this);
    }

    private void Compact()
    {
        if (_holes == 0) return;
        _running.RemoveAll(static routine => routine is null);
        for (var i = 0; i < _running.Count; i++) _running[i]!.Slot = i;
        _holes = 0;
    }
}
