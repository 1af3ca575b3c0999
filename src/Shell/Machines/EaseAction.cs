using Vantorial.Engine;

namespace QV;

/// <summary>
/// Eases a value to its target. The final value is applied one frame before the action ends, so that the next action
/// sees it.
/// </summary>
public abstract class EaseAction : MachineAction
{
    private float _passed, _seconds;
    private bool _finishInNextStep;

    [Set] public Value<float> Time { get; set; } = 1;

    /// <summary>The fraction of the way per second. Replaces the time if set.</summary>
    [Set] public Value<float> Speed { get; set; }

    [Set] public Value<float> Delay { get; set; }
    [Set] public Ease Ease { get; set; }

    /// <summary>Whether to run from the target back to the initial value.</summary>
    [Set] public bool Reverse { get; set; }

    [Set] public string? FinishEvent { get; set; }
    [Set] public bool RealTime { get; set; }

    protected override bool Enter()
    {
        Begin();
        var speed = Speed.Of(Machine);
        (_passed, _seconds, _finishInNextStep) = (-Delay.Of(Machine), speed > 0 ? 1 / speed : Time.Of(Machine), false);
        return false;
    }

    protected override bool Update()
    {
        if (_finishInNextStep)
        {
            if (FinishEvent is { } done) Machine.Send(done);
            return true;
        }
        _passed += Delta(RealTime);
        if (_passed < 0) return false;
        _finishInNextStep = _passed >= _seconds;
        var part = _finishInNextStep ? 1 : Ease.At(_passed / _seconds);
        Show(Reverse ? 1 - part : part);
        return false;
    }

    /// <summary>Stores the start and the end value.</summary>
    protected abstract void Begin();

    protected abstract void Show(float part);
}
