using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>How a popover comes and goes.</summary>
public abstract class PopoverAnimator : Component
{
    /// <summary>Where it rests.</summary>
    public Vector2 TargetPosition { get; set; }

    public LayoutRect Container { get => field.Live() ?? Rect; set; } = null!;
    public PopoverDirection PopDirection { get; set; }

    public abstract IEnumerator AnimateIn();
    public abstract IEnumerator AnimateOut();

    /// <summary>Takes a way from 0 to 1 in real time. Curves that overshoot do so here.</summary>
    protected IEnumerator Run(float duration, PennerEasingFunctionType easing, Action<float> go)
    {
        var curve = PennerEasingFunctions.GetFunction(easing);
        for (var start = Clock.UnscaledTime; Clock.UnscaledTime - start < duration;)
        {
            go(curve((float)(Clock.UnscaledTime - start) / duration, 0, 1, 1));
            yield return null;
        }
        go(1);
    }
}
