using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Starts tweens: <c>yield return panel.MoveTo(new(0, 40), 0.3f, Ease.Out);</c> moves a panel and waits for it.
/// Durations are in seconds of game time, unless unscaled. The start value is read after the delay.
/// </summary>
public static class Tweens
{
    /// <summary>Animates the local position.</summary>
    public static Tween MoveTo(this Transform it, Vector3 to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.LocalPosition, static (it, value) => it.LocalPosition = value, Vector3.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>Animates the anchored position.</summary>
    public static Tween MoveTo(this LayoutRect it, Vector2 to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.AnchoredPosition, static (it, value) => it.AnchoredPosition = value, Vector2.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>Animates the <see cref="LayoutRect.SizeDelta"/>.</summary>
    public static Tween ResizeTo(this LayoutRect it, Vector2 to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.SizeDelta, static (it, value) => it.SizeDelta = value, Vector2.Lerp, to, seconds, new(ease, delay, then, unscaled));

    public static Tween ScaleTo(this Transform it, Vector3 to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.LocalScale, static (it, value) => it.LocalScale = value, Vector3.Lerp, to, seconds, new(ease, delay, then, unscaled));

    public static Tween ScaleTo(this Transform it, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        ScaleTo(it, new Vector3(to), seconds, ease, delay, then, unscaled);

    /// <summary>Animates the rotation in degrees, counter-clockwise. Doesn't take the shortest way.</summary>
    public static Tween TurnTo(this Transform it, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.Turn, static (it, value) => it.Turn = value, float.Lerp, to, seconds, new(ease, delay, then, unscaled));

    public static Tween ColorTo(this Drawable it, Color to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.Color, static (it, value) => it.Color = value, Color.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>Animates the opacity of the colour.</summary>
    public static Tween FadeTo(this Drawable it, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.Color.A, static (it, value) => it.Color = it.Color.WithAlpha(value), float.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>Animates the opacity of a whole tree.</summary>
    public static Tween FadeTo(this Group it, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(it, static it => it.Opacity, static (it, value) => it.Opacity = value, float.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>Animates any number. Ends when the owner is destroyed.</summary>
    public static Tween Count(this EngineObject owner, float from, float to, float seconds, Action<float> show, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(owner, _ => from, (_, value) => show(value), float.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>Cancels all tweens of this component, or of this object and its components. The values stay as they are.</summary>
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
