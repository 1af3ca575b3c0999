using System.Collections;
using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Moves its rectangle some way and back: what floats, points or slides in, as a scene file can say it.</summary>
public sealed class Glide : Component
{
    private Vector2 _home;

    /// <summary>Units to the right and up.</summary>
    [Set] public required Vector2 By { get; set; }

    /// <summary>For one way.</summary>
    [Set] public float Seconds { get; set; } = 1;

    [Set] public Ease Ease { get; set; } = Ease.InOut;

    /// <summary>Seconds of rest at both ends.</summary>
    [Set] public float Rest { get; set; }

    /// <summary>From the start, again and again; otherwise <see cref="Run"/> does it once.</summary>
    [Set] public bool Loops { get; set; } = true;

    /// <summary>There and back, from wherever it is now.</summary>
    public void Run()
    {
        StopRoutines();
        Rect.CancelTweens();
        StartRoutine(ThereAndBack());
    }

    protected override void OnEnabled()
    {
        _home = Rect.AnchoredPosition;
        if (Loops) Run();
    }

    protected override void OnDisabled()
    {
        Rect.CancelTweens();
        Rect.AnchoredPosition = _home;
    }

    private IEnumerator ThereAndBack()
    {
        do
        {
            yield return Rect.MoveTo(_home + By, Seconds, Ease);
            if (Rest > 0) yield return Wait.Seconds(Rest);
            yield return Rect.MoveTo(_home, Seconds, Ease);
            if (Rest > 0) yield return Wait.Seconds(Rest);
        }
        while (Loops);
    }
}
