using System.Collections;

namespace Vantorial.Engine;

/// <summary>
/// The handle of a started routine. Yield it to go on when that routine has ended. A waiting routine that does not
/// want to end with the other's error yields <see cref="Outcome"/> and asks the handle.
/// </summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> _steps = new();
    private List<Routine>? _waiting;
    private object? _wait;
    private double _deadline;
    private bool _stepping;
    private bool _errorIsMine;

    public Component Owner { get; }

    public bool Ended { get; private set; }

    /// <summary>It was stopped before its end, by somebody or with its object.</summary>
    public bool Stopped { get; private set; }

    public Exception? Error { get; private set; }

    /// <summary>Ended by itself and without an error.</summary>
    public bool Succeeded => Ended && !Stopped && Error is null;

    /// <summary>Wait for the end and look at it oneself: an error is then not passed on.</summary>
    public object Outcome => new Quietly(this);

    /// <summary>Its place among the running routines, or -1.</summary>
    internal int Slot { get; set; } = -1;

    internal bool WaitsForEndOfFrame => _wait == Wait.EndOfFrame;

    internal Routine(Component owner, IEnumerator steps)
    {
        Owner = owner;
        _steps.Push(steps);
    }

    public void Stop() => Owner.World.Routines.Stop(this);

    /// <summary>Whether what it waits for is over, as far as the routine has to ask.</summary>
    internal bool IsDue(Clock clock) => _wait switch
    {
        null => true,
        Wait.Span span => span.Now(clock) >= _deadline,
        IWait condition => !condition.KeepWaiting,
        _ => false,
    };

    /// <summary>Runs up to the next real wait. Routines called by a yield run on this routine's own stack of steps.</summary>
    internal void Step(Routines routines)
    {
        _wait = null;
        _stepping = true;
        try
        {
            while (!Ended)
            {
                if (_steps.Count == 0)
                {
                    Finish(routines);
                    return;
                }
                var current = _steps.Peek();
                if (!current.MoveNext())
                {
                    if (_steps.Count > 0 && _steps.Peek() == current) _steps.Pop();
                    (current as IDisposable)?.Dispose();
                    continue;
                }
                if (Ended) break;
                if (current.Current is IEnumerator called) _steps.Push(called);
                else if (!GoesOnAfter(current.Current, routines)) return;
            }
        }
        catch (Exception error)
        {
            _stepping = false;
            Fail(error, routines);
        }
        finally
        {
            _stepping = false;
            if (Ended) Unwind(routines);
        }
    }

    internal void StopNow(Routines routines)
    {
        if (Ended) return;
        Ended = Stopped = true;
        routines.Forget(this);
        // A routine that stops itself still runs: its blocks end when this step does.
        if (!_stepping) Unwind(routines);
        // Who waited goes on in the next frame, and finds the handle stopped.
        if (_waiting is null) return;
        foreach (var waiting in _waiting) waiting._wait = null;
        _waiting = null;
    }

    private bool GoesOnAfter(object? wait, Routines routines)
    {
        switch (wait)
        {
            case Routine other:
                return GoesOnAfter(other, quietly: false);
            case Quietly quiet:
                return GoesOnAfter(quiet.Of, quietly: true);
            case Wait.Span span:
                _deadline = span.Now(routines.Clock) + span.Length;
                break;
            case null or IWait:
                break;
            default:
                if (wait != Wait.EndOfFrame)
                    throw new InvalidOperationException($"a routine can't wait for a {wait.GetType().Name}");
                break;
        }
        _wait = wait;
        return false;
    }

    private bool GoesOnAfter(Routine other, bool quietly)
    {
        if (other.Ended)
        {
            if (!quietly && other.Error is { } error) throw new RoutineFailedException(other, error);
            return true;
        }
        _errorIsMine = quietly;
        _wait = other;
        (other._waiting ??= []).Add(this);
        return false;
    }

    private void Finish(Routines routines)
    {
        Ended = true;
        routines.Forget(this);
        if (_waiting is null) return;
        foreach (var waiting in _waiting) routines.GoOn(waiting);
        _waiting = null;
    }

    private void Fail(Exception error, Routines routines)
    {
        if (Ended && !Stopped) return;
        var wasStopped = Stopped;
        Error = error;
        Ended = true;
        routines.Forget(this);
        Unwind(routines);
        var heard = false;
        foreach (var waiting in _waiting ?? [])
        {
            heard = true;
            if (waiting._errorIsMine) routines.GoOn(waiting);
            else waiting.Fail(new RoutineFailedException(this, error), routines);
        }
        _waiting = null;
        if (!heard || wasStopped) Owner.World.Report(error, Owner);
    }

    /// <summary>Runs the finally blocks, those of called routines first.</summary>
    private void Unwind(Routines routines)
    {
        while (_steps.TryPop(out var steps))
        {
            try { (steps as IDisposable)?.Dispose(); }
            catch (Exception error) { routines.World.Report(error, Owner); }
        }
    }

    private sealed record Quietly(Routine Of);
}

/// <summary>Ends a routine that waited for one that failed.</summary>
public sealed class RoutineFailedException(Routine routine, Exception inner)
    : Exception($"a routine of {routine.Owner.GetType().Name} failed: {inner.Message}", inner);
