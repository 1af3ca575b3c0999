using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Says how long an effect takes, for those who wait until it is over.</summary>
public sealed class Timeout : Component
{
    private double _startTime;

    /// <summary>Seconds from the moment in which it shows up.</summary>
    [Set] public float Duration { get; set; } = 1;

    public IEnumerator WaitForTimeout()
    {
        while (Clock.Time - _startTime < Duration) yield return null;
    }

    protected override void OnEnabled() => _startTime = Clock.Time;

    protected override void OnDestroyed() => _startTime = 0;
}
