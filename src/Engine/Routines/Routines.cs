using System.Collections;
using System.Runtime.ExceptionServices;

namespace Vantorial.Engine;

/// <summary>Runs all routines, once per frame, in the order in which they were started.</summary>
public sealed class Routines
{
    private readonly List<Routine?> _running = [];
    private readonly Queue<Routine> _ready = new();
    private readonly Queue<Routine> _failed = new();
    private int _holes;
    private bool _isStepping;

    internal World World { get; }
    internal Clock Clock => World.Clock;

    /// <summary>The state that is local to each routine, or null.</summary>
    public IRoutineState? State { get; set; }

    internal Routines(World world) => World = world;

    /// <summary>Starts a routine and runs its first step immediately.</summary>
    public Routine Start(Component owner, IEnumerator steps)
    {
        if (!IsActive(owner)) throw NotActive(owner);
        var routine = new Routine(owner, steps, State?.Inherit());
        Register(routine);
        Step(routine);
        return routine;
    }

    /// <summary>
    /// Runs the first step immediately, and returns null if the routine has finished then. Exceptions of the first step
    /// are thrown to the caller. The routine is registered with its owner only after the first step, so that step may
    /// stop all others, and may run on an inactive object.
    /// </summary>
    public Routine? StartFast(Component owner, IEnumerator steps)
    {
        var wasActive = IsActive(owner);
        var routine = new Routine(owner, steps, State?.Inherit()) { IsErrorHandled = true };
        Step(routine);
        if (routine.Error is { } error) ExceptionDispatchInfo.Throw(error);
        if (routine.Ended) return null;
        routine.IsErrorHandled = false;
        if (IsActive(owner)) Register(routine);
        else
        {
            routine.StopNow(this);
            // If the first step deactivated the object, the routine ends without an error.
            if (!wasActive) throw NotActive(owner);
        }
        return routine;
    }

    public void Stop(Routine? routine) => routine?.StopNow(this);

    public void StopAll(Component owner)
    {
        if (owner.Routines is not { Count: > 0 } routines) return;
        foreach (var routine in routines.ToArray()) routine.StopNow(this);
    }

    internal void Resume()
    {
        Compact();
        for (var i = 0; i < _running.Count; i++)
            if (_running[i] is { } routine && routine.IsDue(this)) Step(routine);
        Settle();
    }

    internal void ResumeAtEndOfFrame()
    {
        var count = _running.Count;
        for (var i = 0; i < count; i++)
            if (_running[i] is { WaitsForEndOfFrame: true } routine) Step(routine);
    }

    /// <summary>Resumes a routine in the same frame, after the current step.</summary>
    internal void ResumeInFrame(Routine routine) => _ready.Enqueue(routine);

    /// <summary>Queues the error of a routine for the report. Code that started the routine can still handle it first.</summary>
    internal void QueueErrorReport(Routine routine) => _failed.Enqueue(routine);

    internal object? Exchange(object? state) => State?.Exchange(state);

    internal void Unregister(Routine routine)
    {
        if (routine.Slot < 0) return;
        _running[routine.Slot] = null;
        routine.Slot = -1;
        _holes++;
        routine.Owner.Routines?.Remove(routine);
    }

    private static bool IsActive(Component owner) => owner.IsAlive() && owner.Object.ActiveInTree;

    private static InvalidOperationException NotActive(Component owner) => new(
        $"{owner.GetType().Name} can't start a routine: {(owner.IsAlive() ? $"\"{owner.Object.Path}\" is not active" : "it was destroyed")}");

    private void Register(Routine routine)
    {
        routine.Slot = _running.Count;
        _running.Add(routine);
        (routine.Owner.Routines ??= []).Add(routine);
    }

    private void Step(Routine routine)
    {
        if (_isStepping)
        {
            routine.Step(this);
            return;
        }
        _ready.Enqueue(routine);
        Settle();
    }

    private void Settle()
    {
        _isStepping = true;
        try
        {
            while (_ready.TryDequeue(out var routine))
                if (!routine.Ended) routine.Step(this);
        }
        finally { _isStepping = false; }
        while (_failed.TryDequeue(out var routine))
            if (!routine.IsErrorHandled) World.Report(routine.Error!, routine.Owner);
    }

    private void Compact()
    {
        if (_holes == 0) return;
        _running.RemoveAll(static routine => routine is null);
        for (var i = 0; i < _running.Count; i++) _running[i]!.Slot = i;
        _holes = 0;
    }
}
