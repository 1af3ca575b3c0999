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

    public override IEnumerator AnimateIn() => Run(AnimationDuration, EasingFunction, SetProgress);

    /// <summary>Curves that exceed their end would show it mirrored for a moment.</summary>
    public override IEnumerator AnimateOut() => Run(AnimationDuration, EasingFunction, progress => SetProgress(1 - MathF.Min(progress, 1)));

    private void SetProgress(float progress)
    {
        Container.LocalScale = new(float.Lerp(StartSize, EndSize, progress));
        Container.AnchoredPosition = Vector2.Lerp(StartPosition, TargetPosition, progress);
    }
}
