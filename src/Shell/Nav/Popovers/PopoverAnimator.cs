using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The opening and closing animation of a popover.</summary>
public abstract class PopoverAnimator : Component
{
    /// <summary>The final position.</summary>
    public Vector2 TargetPosition { get; set; }

    public LayoutRect Container { get => field.Live() ?? Rect; set; } = null!;
    public PopoverDirection PopDirection { get; set; }

    public abstract IEnumerator AnimateIn();
    public abstract IEnumerator AnimateOut();

    /// <summary>
    /// Calls back with the eased progress from 0 to 1, in real time. Some curves exceed that range.
    /// </summary>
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
