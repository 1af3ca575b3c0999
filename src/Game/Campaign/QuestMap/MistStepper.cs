using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets the layers below it drift to the right, one after the other, without an end.</summary>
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

    private IEnumerator Drift()
    {
        for (;; )
        {
            foreach (var child in Object.Children)
            {
                var layer = child.Rect;
                var x = layer.AnchoredPosition.X + (float)Clock.Delta * PixelsPerSecond;
                // Beyond the right edge it goes to the left of the others.
                if (x > Rect.Width + layer.Width * layer.Pivot.X) x -= 2 * layer.Width;
                layer.AnchoredPosition = layer.AnchoredPosition with { X = x };
            }
            yield return null;
        }
    }
}
