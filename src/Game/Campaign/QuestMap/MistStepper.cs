using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Moves the layers below it to the right in an endless loop.</summary>
public sealed class MistStepper : Component
{
    private Routine? _task;

    [Set] public float PixelsPerSecond { get; set; } = 6;

    public void StartMistStepper()
    {
        if (_task is not { Ended: false }) _task = StartRoutine(Drift());
    }

    public void StopMistStepper()
    {
        _task?.Stop();
        _task = null;
    }

    /// <summary>Continues after the object was hidden, which ends the routine.</summary>
    protected override void OnEnabled()
    {
        if (_task is not null) StartMistStepper();
    }

    private IEnumerator Drift()
    {
        while (true)
        {
            foreach (var child in Object.Children)
            {
                var layer = child.Rect;
                var x = layer.AnchoredPosition.X + (float)Clock.Delta * PixelsPerSecond;
                // Behind the right edge, continue to the left of the other layers.
                if (x > Rect.Width + layer.Width * layer.Pivot.X) x -= 2 * layer.Width;
                layer.AnchoredPosition = layer.AnchoredPosition with { X = x };
            }
            yield return null;
        }
    }
}
