using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Tells callers how long to wait for an effect.</summary>
public sealed class Timeout : Component
{
    private double _startTime;

    /// <summary>Seconds since it was enabled.</summary>
    [Set] public float Duration { get; set; } = 1;

    public IEnumerator WaitForTimeout()
    {
        while (Clock.Time - _startTime < Duration) yield return null;
    }

    protected override void OnEnabled() => _startTime = Clock.Time;

    protected override void OnDestroyed() => _startTime = 0;
}
