using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Starts tweens: <c>yield return panel.MoveTo(new(0, 40), 0.3f, Ease.Out);</c> moves a panel and waits for it.
/// Durations are in seconds of game time, unless unscaled. The start value is read after the delay.
/// </summary>
public static class Tweens
{
    /// <summary>Animates the local position.</summary>
    public static Tween MoveTo(this Transform transform, Vector3 to, float seconds, Ease ease = default, float delay = 0, Action? then = null,
        bool unscaled = false) =>
        Start(transform, static transform => transform.LocalPosition, static (transform, value) => transform.LocalPosition = value, Vector3.Lerp, to, seconds,
            new(ease, delay, then, unscaled));

    /// <summary>Animates the anchored position.</summary>
    public static Tween MoveTo(this LayoutRect rect, Vector2 to, float seconds, Ease ease = default, float delay = 0, Action? then = null,
        bool unscaled = false) =>
        Start(rect, static rect => rect.AnchoredPosition, static (rect, value) => rect.AnchoredPosition = value, Vector2.Lerp, to, seconds,
            new(ease, delay, then, unscaled));

    /// <summary>Animates the <see cref="LayoutRect.SizeDelta"/>.</summary>
    public static Tween ResizeTo(this LayoutRect rect, Vector2 to, float seconds, Ease ease = default, float delay = 0, Action? then = null,
        bool unscaled = false) =>
        Start(rect, static rect => rect.SizeDelta, static (rect, value) => rect.SizeDelta = value, Vector2.Lerp, to, seconds, new(ease, delay, then, unscaled));

    public static Tween ScaleTo(this Transform transform, Vector3 to, float seconds, Ease ease = default, float delay = 0, Action? then = null,
        bool unscaled = false) =>
        Start(transform, static transform => transform.LocalScale, static (transform, value) => transform.LocalScale = value, Vector3.Lerp, to, seconds,
            new(ease, delay, then, unscaled));

    public static Tween ScaleTo(this Transform transform, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null,
        bool unscaled = false) =>
        ScaleTo(transform, new Vector3(to), seconds, ease, delay, then, unscaled);

    /// <summary>Animates the rotation in degrees, counter-clockwise. Doesn't take the shortest way.</summary>
    public static Tween TurnTo(this Transform transform, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null,
        bool unscaled = false) =>
        Start(transform, static transform => transform.Turn, static (transform, value) => transform.Turn = value, float.Lerp, to, seconds,
            new(ease, delay, then, unscaled));

    public static Tween ColorTo(this Drawable drawable, Color to, float seconds, Ease ease = default, float delay = 0, Action? then = null,
        bool unscaled = false) =>
        Start(drawable, static drawable => drawable.Color, static (drawable, value) => drawable.Color = value, Color.Lerp, to, seconds,
            new(ease, delay, then, unscaled));

    /// <summary>Animates the opacity of the colour.</summary>
    public static Tween FadeTo(this Drawable drawable, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null,
        bool unscaled = false) =>
        Start(drawable, static drawable => drawable.Color.A, static (drawable, value) => drawable.Color = drawable.Color.WithAlpha(value), float.Lerp, to,
            seconds, new(ease, delay, then, unscaled));

    /// <summary>Animates the opacity of a whole tree.</summary>
    public static Tween FadeTo(this Group group, float to, float seconds, Ease ease = default, float delay = 0, Action? then = null, bool unscaled = false) =>
        Start(group, static group => group.Opacity, static (group, value) => group.Opacity = value, float.Lerp, to, seconds, new(ease, delay, then, unscaled));

    /// <summary>Animates any number. Ends when the owner is destroyed.</summary>
    public static Tween Count(this EngineObject owner, float from, float to, float seconds, Action<float> show, Ease ease = default, float delay = 0,
        Action? then = null, bool unscaled = false) =>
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
