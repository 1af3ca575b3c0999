using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// <c>yield return panel.MoveTo(new(0, 40), 0.3f, Ease.Out);</c> moves a panel and waits for it. Times are seconds of
/// game time, unless unscaled; after a delay, the way begins at the value of that moment.
/// </summary>
public static class Tweens
{
    /// <summary>The place below the parent.</summary>
    public static Tween MoveTo(this Transform it, Vector3 to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.LocalPosition, static (it, value) => it.LocalPosition = value, Vector3.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>The anchored place of a rectangle.</summary>
    public static Tween MoveTo(this LayoutRect it, Vector2 to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.AnchoredPosition, static (it, value) => it.AnchoredPosition = value, Vector2.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>The size of a rectangle, as <see cref="LayoutRect.SizeDelta"/> counts it.</summary>
    public static Tween ResizeTo(this LayoutRect it, Vector2 to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.SizeDelta, static (it, value) => it.SizeDelta = value, Vector2.Lerp, to, seconds, new(ease, delay, then, unscaled));

    public static Tween ScaleTo(this Transform it, Vector3 to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.LocalScale, static (it, value) => it.LocalScale = value, Vector3.Lerp, to, seconds, new(ease, delay, then, unscaled));

    public static Tween ScaleTo(this Transform it, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        ScaleTo(it, new Vector3(to), seconds, ease, delay, then, unscaled);

    /// <summary>Degrees, counter-clockwise; the long way round where the number says so.</summary>
    public static Tween TurnTo(this Transform it, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.Turn, static (it, value) => it.Turn = value, float.Lerp, to, seconds, new(ease, delay, then, unscaled));

    public static Tween ColorTo(this Drawable it, Color to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.Color, static (it, value) => it.Color = value, Color.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>The opacity alone; the colour stays.</summary>
    public static Tween FadeTo(this Drawable it, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.Color.A, static (it, value) => it.Color = it.Color.WithAlpha(value), float.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>The opacity of a whole tree.</summary>
    public static Tween FadeTo(this Group it, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.Opacity, static (it, value) => it.Opacity = value, float.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>Any number; it lives as long as its owner.</summary>
    public static Tween Count(this EngineObject owner, float from, float to, float seconds, Action<float> show, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(owner, _ => from, (_, value) => show(value), float.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>Ends all tweens of this component, or of this object and its components, where they are.</summary>
    public static void CancelTweens(this EngineObject target) => target.World.Motion.Cancel(target);

    private static Tween Start<TTarget, TValue>(
        TTarget target, Func<TTarget, TValue> get, Action<TTarget, TValue> set, Func<TValue, TValue, float, TValue> mix,
        TValue to, float seconds, in TweenOptions options) where TTarget : EngineObject
    {
        var tween = new Tween<TTarget, TValue>(target, get, set, mix, to, seconds, options);
        tween.Launch();
        return tween;
    }
}
