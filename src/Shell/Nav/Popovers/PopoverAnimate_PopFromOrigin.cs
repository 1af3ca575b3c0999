using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Grows from the popover's anchor.</summary>
public sealed class PopoverAnimate_PopFromOrigin : PopoverAnimator
{
    [Set] public float AnimationDuration { get; set; } = 0.15f;
    [Set] public PennerEasingFunctionType EasingFunction { get; set; }
    [Set] public float StartSize { get; set; }
    [Set] public float EndSize { get; set; } = 1;
    [Set] public Vector2 StartPosition { get; set; }

    public override IEnumerator AnimateIn() => Grow(StartSize, StartPosition, EndSize, TargetPosition);

    public override IEnumerator AnimateOut() => Grow(EndSize, TargetPosition, StartSize, StartPosition);

    private IEnumerator Grow(float size, Vector2 from, float endSize, Vector2 to) => Run(AnimationDuration, EasingFunction, progress =>
    {
        Container.LocalScale = new(size + (endSize - size) * progress);
        Container.AnchoredPosition = from + (to - from) * progress;
    });
}
