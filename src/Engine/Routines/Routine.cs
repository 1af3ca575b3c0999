using System.Collections;

namespace Vantorial.Engine;

/// <summary>
/// The handle of a running routine. Yield it to wait for its end. If the routine fails, the error is rethrown in the
/// waiting one; yield <see cref="Outcome"/> to check for errors yourself.
/// </summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> _steps = new();
    private List<Routine>? _waiting;
    private object? _wait;
    private double _deadline;
    private long _frame;
    private bool _stepping;
    private bool _ignoresErrors;
    private object? _state;

    public Component Owner { get; }

    public bool Ended { get; private set; }

    /// <summary>Whether the routine was stopped before its end, by code or with its object.</summary>
    public bool Stopped { get; private set; }

    public Exception? Error { get; private set; }

    /// <summary>Whether the routine ended by itself and without an error.</summary>
    public bool Succeeded => Ended && !Stopped && Error is null;

    /// <summary>Yield this to wait for the end without rethrowing an error.</summary>
    public object Outcome => new OutcomeWait(this);

    /// <summary>Suppresses the error report for a routine that the caller will wait for later.</summary>
    public Routine SuppressErrorReport()
    {
        IsErrorHandled = true;
        return this;
    }

    /// <summary>Whether other code handles the routine's error, so that it isn't reported.</summary>
    internal bool IsErrorHandled { get; set; }

    /// <summary>The index in the list of running routines, or -1.</summary>
    internal int Slot { get; set; } = -1;

    internal bool WaitsForEndOfFrame => _wait == Wait.EndOfFrame;

    /// <param name="state">The state of the creator, see <see cref="IRoutineState"/>.</param>
    internal Routine(Component owner, IEnumerator steps, object? state)
    {
        Owner = owner;
        _state = state;
        _steps.Push(steps);
    }

    public void Stop() => Owner.World.Routines.Stop(this);

    /// <summary>Whether the wait is over. Polled once per frame, starting with the next one.</summary>
    internal bool IsDue(Routines routines)
    {
        if (routines.Clock.Frame == _frame) return false;
        try
        {
            return _wait switch
            {
                null => true,
                Wait.Span span => span.Now(routines.Clock) >= _deadline,
                IWait condition => !condition.KeepWaiting,
                _ => false,
            };
        }
        catch (Exception error)
        {
            Fail(error, routines);
            return false;
        }
    }

    /// <summary>Runs until the next wait. Enumerators that the routine yields run on its own stack.</summary>
    internal void Step(Routines routines)
    {
        _wait = null;
        _frame = routines.Clock.Frame;
        _stepping = true;
        var outer = routines.Exchange(_state);
        try
        {
            while (!Ended)
            {
                if (!_steps.TryPeek(out var current)) Finish(routines);
                else if (!current.MoveNext())
                {
                    _steps.Pop();
                    (current as IDisposable)?.Dispose();
                }
                else if (Ended) break;
                else if (current.Current is IEnumerator called) _steps.Push(called);
                else if (!ContinuesAfter(current.Current, routines)) break;
            }
            if (Ended) Unwind(routines);
        }
        catch (Exception error) { Fail(error, routines); }
        finally
        {
            _stepping = false;
            _state = routines.Exchange(outer);
        }
    }

    internal void StopNow(Routines routines)
    {
        if (Ended) return;
        Ended = Stopped = true;
        routines.Unregister(this);
        (_wait as Routine)?._waiting?.Remove(this);
        // A routine that stops itself is still running. Its finally blocks run after this step.
        if (!_stepping) Unwind(routines);
        foreach (var waiting in TakeWaiting()) (waiting._wait, waiting._frame) = (null, routines.Clock.Frame);
    }

    private bool ContinuesAfter(object? wait, Routines routines)
    {
        switch (wait)
        {
            case Routine other:
                return ContinuesAfter(other, ignoresErrors: false);
            case OutcomeWait quiet:
                return ContinuesAfter(quiet.Of, ignoresErrors: true);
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

    private bool ContinuesAfter(Routine other, bool ignoresErrors)
    {
        if (other.Ended)
        {
            other.IsErrorHandled = true;
            if (!ignoresErrors && other.Error is { } error) throw new RoutineFailedException(other, error);
            return true;
        }
        _ignoresErrors = ignoresErrors;
        _wait = other;
        (other._waiting ??= []).Add(this);
        return false;
    }

    private void Finish(Routines routines)
    {
        Ended = true;
        routines.Unregister(this);
        foreach (var waiting in TakeWaiting()) routines.ResumeInFrame(waiting);
    }

    private void Fail(Exception error, Routines routines)
    {
        Error = error;
        Ended = true;
        routines.Unregister(this);
        Unwind(routines);
        foreach (var waiting in TakeWaiting())
        {
            IsErrorHandled = true;
            if (waiting._ignoresErrors) routines.ResumeInFrame(waiting);
            else waiting.Fail(new RoutineFailedException(this, error), routines);
        }
        if (!IsErrorHandled) routines.QueueErrorReport(this);
    }

    /// <summary>Returns the waiting routines and clears the list.</summary>
    private List<Routine> TakeWaiting()
    {
        var taken = _waiting ?? [];
        _waiting = null;
        return taken;
    }

    /// <summary>Runs the finally blocks, innermost first.</summary>
    private void Unwind(Routines routines)
    {
        if (_steps.Count == 0) return;
        var outer = _stepping ? null : routines.Exchange(_state);
        while (_steps.TryPop(out var steps))
        {
            try { (steps as IDisposable)?.Dispose(); }
            catch (Exception error) { routines.World.Report(error, Owner); }
        }
        if (!_stepping) routines.Exchange(outer);
    }

    private sealed record OutcomeWait(Routine Of);
}
