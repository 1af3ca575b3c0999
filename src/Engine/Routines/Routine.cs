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
    private long _frame;
    private bool _stepping;
    private bool _waitsQuietly;
    private object? _state;

    public Component Owner { get; }

    public bool Ended { get; private set; }

    /// <summary>It was stopped before its end, by somebody or with its object.</summary>
    public bool Stopped { get; private set; }

    public Exception? Error { get; private set; }

    /// <summary>Ended by itself and without an error.</summary>
    public bool Succeeded => Ended && !Stopped && Error is null;

    /// <summary>Wait for the end and look at it oneself: an error is then not passed on.</summary>
    public object Outcome => new Quietly(this);

    /// <summary>For who starts it now and waits for it later: until then an error is kept.</summary>
    public Routine AwaitedLater()
    {
        ErrorIsHeard = true;
        return this;
    }

    /// <summary>Somebody knows of its error, or will find it.</summary>
    internal bool ErrorIsHeard { get; set; }

    /// <summary>Its place among the running routines, or -1.</summary>
    internal int Slot { get; set; } = -1;

    internal bool WaitsForEndOfFrame => _wait == Wait.EndOfFrame;

    /// <param name="state">Of whoever starts it, see <see cref="IRoutineState"/>.</param>
    internal Routine(Component owner, IEnumerator steps, object? state)
    {
        Owner = owner;
        _state = state;
        _steps.Push(steps);
    }

    public void Stop() => Owner.World.Routines.Stop(this);

    /// <summary>Whether what it waits for is over, as far as the routine has to ask: once a frame, from the next one on.</summary>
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

    /// <summary>Runs up to the next real wait. Routines called by a yield run on this routine's own stack of steps.</summary>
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
                else if (!GoesOnAfter(current.Current, routines)) break;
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
        routines.Forget(this);
        (_wait as Routine)?._waiting?.Remove(this);
        // A routine that stops itself still runs: its blocks end when this step does.
        if (!_stepping) Unwind(routines);
        foreach (var waiting in TakeWaiting()) (waiting._wait, waiting._frame) = (null, routines.Clock.Frame);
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
            other.ErrorIsHeard = true;
            if (!quietly && other.Error is { } error) throw new RoutineFailedException(other, error);
            return true;
        }
        _waitsQuietly = quietly;
        _wait = other;
        (other._waiting ??= []).Add(this);
        return false;
    }

    private void Finish(Routines routines)
    {
        Ended = true;
        routines.Forget(this);
        foreach (var waiting in TakeWaiting()) routines.GoOn(waiting);
    }

    private void Fail(Exception error, Routines routines)
    {
        Error = error;
        Ended = true;
        routines.Forget(this);
        Unwind(routines);
        foreach (var waiting in TakeWaiting())
        {
            ErrorIsHeard = true;
            if (waiting._waitsQuietly) routines.GoOn(waiting);
            else waiting.Fail(new RoutineFailedException(this, error), routines);
        }
        if (!ErrorIsHeard) routines.Blame(this);
    }

    /// <summary>Nobody waits for it any more.</summary>
    private List<Routine> TakeWaiting()
    {
        var taken = _waiting ?? [];
        _waiting = null;
        return taken;
    }

    /// <summary>Runs the finally blocks, those of called routines first.</summary>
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

    private sealed record Quietly(Routine Of);
}
