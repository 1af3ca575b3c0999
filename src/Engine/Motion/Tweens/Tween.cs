namespace Vantorial.Engine;

/// <summary>Animates a value of a component. Yield it to wait for its end. It ends early if it is cancelled or its target is destroyed.</summary>
public abstract class Tween : IWait
{
    private readonly EngineObject _target;
    private readonly Motion _motion;
    private readonly double _start;
    private readonly float _seconds;
    private readonly Ease _ease;
    private readonly bool _unscaled;
    private readonly Action? _then;
    private bool _begun;

    public bool Ended { get; private set; }

    /// <summary>Whether the tween ended before it reached its target value.</summary>
    public bool Cancelled { get; private set; }

    bool IWait.KeepWaiting => !Ended;

    private protected Tween(EngineObject target, float seconds, in TweenOptions options)
    {
        _target = target;
        _motion = target.World.Motion;
        _seconds = seconds;
        _ease = options.Ease;
        _unscaled = options.Unscaled;
        _then = options.Then;
        _start = Now + options.Delay;
    }

    /// <summary>Stops the tween. The value stays as it is, and the callback is not called.</summary>
    public void Cancel()
    {
        if (Ended) return;
        Ended = Cancelled = true;
    }

    /// <summary>Sets the target value immediately.</summary>
    public void Finish()
    {
        if (Ended) return;
        if (!_target.IsAlive())
        {
            Cancel();
            return;
        }
        Ended = true;
        Arrive();
        _then?.Invoke();
    }

    internal bool Moves(EngineObject target) => _target == target || (_target is Component component && component.Object == target);

    /// <summary>A tween without duration and delay finishes before this call returns.</summary>
    internal void Launch()
    {
        if (!_target.IsAlive()) Cancel();
        else if (Now >= _start + _seconds) Finish();
        else _motion.Start(this);
    }

    internal void Step()
    {
        if (Ended) return;
        if (!_target.IsAlive())
        {
            Cancel();
            return;
        }
        try
        {
            var passed = (float)(Now - _start);
            if (passed < 0) return;
            if (!_begun) Begin();
            _begun = true;
            if (passed >= _seconds) Finish();
            else Show(_ease.At(passed / _seconds));
        }
        catch (Exception error)
        {
            Cancel();
            _target.World.Report(error, _target as Component);
        }
    }

    /// <summary>Reads the start value, after the delay.</summary>
    private protected abstract void Begin();
    private protected abstract void Show(float part);
    private protected abstract void Arrive();

    private double Now => _unscaled ? _motion.Clock.UnscaledTime : _motion.Clock.Time;
}

/// <param name="get">Static functions, so that starting a tween allocates only one object.</param>
internal sealed class Tween<TTarget, TValue>(
    TTarget target, Func<TTarget, TValue> get, Action<TTarget, TValue> set, Func<TValue, TValue, float, TValue> mix,
    TValue to, float seconds, in TweenOptions options) : Tween(target, seconds, options)
    where TTarget : EngineObject
{
    private TValue _from = default!;

    private protected override void Begin() => _from = get(target);
    private protected override void Show(float part) => set(target, mix(_from, to, part));
    private protected override void Arrive() => set(target, to);
}
