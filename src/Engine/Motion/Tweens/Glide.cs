using System.Collections;
using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Moves its rectangle by an offset and back, once or in a loop. For scene files.</summary>
public sealed class Glide : Component
{
    private Vector2 _initialPosition;

    /// <summary>The offset in units, right and up.</summary>
    [Set] public required Vector2 By { get; set; }

    /// <summary>The duration of one direction.</summary>
    [Set] public float Seconds { get; set; } = 1;

    [Set] public Ease Ease { get; set; } = Ease.InOut;

    /// <summary>The pause at both ends, in seconds.</summary>
    [Set] public float Rest { get; set; }

    /// <summary>Whether the movement starts when enabled and repeats. Otherwise, <see cref="Run"/> plays it once.</summary>
    [Set] public bool Loops { get; set; } = true;

    /// <summary>Moves there and back, starting at the current position.</summary>
    public void Run()
    {
        StopRoutines();
        Rect.CancelTweens();
        StartRoutine(MoveBackAndForth());
    }

    protected override void OnEnabled()
    {
        _initialPosition = Rect.AnchoredPosition;
        if (Loops) Run();
    }

    protected override void OnDisabled()
    {
        Rect.CancelTweens();
        Rect.AnchoredPosition = _initialPosition;
    }

    private IEnumerator MoveBackAndForth()
    {
        do
        {
            yield return Rect.MoveTo(_initialPosition + By, Seconds, Ease);
            if (Rest > 0) yield return Wait.Seconds(Rest);
            yield return Rect.MoveTo(_initialPosition, Seconds, Ease);
            if (Rest > 0) yield return Wait.Seconds(Rest);
        }
        while (Loops);
    }
}
