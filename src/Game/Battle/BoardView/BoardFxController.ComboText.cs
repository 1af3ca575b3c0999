using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed partial class BoardFxController
{
    /// <summary>Seconds for which the big text shakes when it lands, and after each further match.</summary>
    private const float ShakeTime = 0.3f;

    private const float ShakeAmount = 0.05f;

    /// <summary>The distance of texts from the camera's near plane.</summary>
    private const float TextDepth = 20, LandedDepth = 0.8f, StartDepth = 1.5f;

    /// <summary>The height of the strip behind the text, as a fraction of the screen's height, and its opacity.</summary>
    private const float StripHeight = 0.1f, StripSaturation = 0.4f;

    private BoardFxText? _bigComboText, _comboTextProjectile;
    private SceneObject? _comboTextBackground;
    private bool _animatingProjectile;
    private float _shakeTime;

    public void CreateComboTextBackground(SceneObject? template)
    {
        if (template.Live() is not { } original) return;
        _comboTextBackground = original.Copy(Object);
        _comboTextBackground.Active = false;
    }

    public IEnumerator PerformComboText(
        IReadOnlyDictionary<string, string> strings, SceneObject container, Camera? sourceCamera, Vector3 sourceWorld, Camera? overlayCamera,
        float duration, AffinityID affinity, bool showProjectile)
    {
        if (_bigComboText.Live() is not { } big || _comboTextProjectile.Live() is not { } projectile || overlayCamera.Live() is not { } overlay) yield break;
        var color = affinity.GetBaseColor();
        projectile.SetText(strings, affinity);
        big.SetText(strings, affinity);
        SetBackgroundTextColor(color);
        if (!big.IsDetached || !projectile.IsDetached)
        {
            if (!big.IsDetached) big.Grow();
            StartRoutine(ShakeBigComboText(ShakeTime));
            yield break;
        }
        var depth = overlay.Near * TextDepth;
        var screenPoint = sourceCamera.Live()?.WorldToScreen(sourceWorld) ?? overlay.WorldToScreen(sourceWorld);
        var start = overlay.ScreenToWorld(screenPoint with { Z = depth * StartDepth });
        projectile.AttachToContainer(container, start);
        var end = overlay.ViewportToWorld(new(1, SafeAreaUtil.GetNormalizedInsets().Bottom, depth * LandedDepth));
        if (_comboTextBackground is { Active: false }) StartRoutine(SlideInComboBackground(container, overlay, duration * 0.25f, duration, color));
        StartRoutine(AnimateProjectile(container, start, end, duration));
        BattleAudio.Live()?.PlayCombo();
    }

    /// <summary>Moves the small text to the position at which the big one replaces it.</summary>
    public IEnumerator AnimateProjectile(SceneObject container, Vector3 src, Vector3 tgt, float duration)
    {
        if (_animatingProjectile || _comboTextProjectile.Live() is not { } text) yield break;
        _animatingProjectile = true;
        try
        {
            var (arc, begin) = (new Arc(src, tgt, new(-0.5f, 0, 0)), Clock.Time);
            for (var part = 0f; part <= 1; part = PartSince(begin, duration))
            {
                text.SetAlpha(part * part);
                text.Transform.Position = arc.At(part);
                yield return null;
            }
            text.Detach(Object);
            _bigComboText!.AttachToContainer(container, tgt);
            yield return ShakeBigComboText(ShakeTime);
        }
        finally { _animatingProjectile = false; }
    }

    /// <summary>Shakes the big text. A call during a shake extends it.</summary>
    public IEnumerator ShakeBigComboText(float duration)
    {
        var running = _shakeTime > 0;
        _shakeTime = running ? _shakeTime + duration : duration;
        if (running || _bigComboText.Live() is not { } text) yield break;
        var place = text.Transform.LocalPosition;
        while (_shakeTime >= 0 && !text.IsDetached)
        {
            text.Transform.LocalPosition = place + new Vector3(ShakeAmount * MathF.Sin((float)(Clock.Time * 5 * Math.PI / ShakeTime)), 0, 0);
            yield return null;
            _shakeTime -= Clock.Delta;
        }
        _shakeTime = 0;
        if (!text.IsDetached) text.Transform.LocalPosition = place;
    }

    public IEnumerator SlideInComboBackground(SceneObject container, Camera overlayCamera, float delay, float duration, Color color)
    {
        if (_comboTextBackground.Live() is not { } strip) yield break;
        SetBackgroundTextColor(color);
        if (!strip.Active) ActivateComboTextBackground(container);
        var depth = overlayCamera.Near * TextDepth * LandedDepth;
        var view = overlayCamera.WorldDimensionsAtDepth(depth);
        if (strip.Get<Drawable>() is { } picture)
        {
            var height = view.Y * (StripHeight + SafeAreaUtil.GetNormalizedInsets().Bottom);
            strip.Transform.LocalScale = new(view.X / picture.Bounds.Width, height / picture.Bounds.Height, 1);
        }
        var (source, target) = (overlayCamera.ViewportToWorld(new(2, 0, depth)), overlayCamera.ViewportToWorld(new(1, 0, depth)));
        strip.Transform.Position = source;
        if (delay > 0) yield return Wait.Seconds(delay);
        for (var (part, begin) = (0f, Clock.Time); part <= 1; part = PartSince(begin, duration))
        {
            strip.Transform.Position = Vector3.Lerp(source, target, part);
            yield return null;
        }
        strip.Transform.Position = target;
    }

    public IEnumerator AnimateOutComboText(SceneObject container, Vector3 targetWorld, Vector3 targetScale, Camera? targetCamera,
        Camera? overlayCamera, float duration)
    {
        if (_bigComboText.Live() is not { IsDetached: false } text || overlayCamera.Live() is not { } overlay) yield break;
        var screenPoint = targetCamera.Live()?.WorldToScreen(targetWorld) ?? overlay.WorldToScreen(text.Transform.Position);
        var target = overlay.ScreenToWorld(screenPoint with { Z = overlay.Near * TextDepth });
        StartRoutine(AnimateOutComboBackground(overlay, duration));
        yield return AnimateTextOverlay(text, container, text.Transform.Position, target, targetScale, duration, 0);
        ClearComboText();
    }

    public IEnumerator AnimateOutComboBackground(Camera overlayCamera, float duration)
    {
        if (_comboTextBackground.Live() is not { Active: true } strip) yield break;
        var source = strip.Transform.Position;
        var target = source + new Vector3(overlayCamera.WorldDimensionsAtDepth(overlayCamera.Near * TextDepth * LandedDepth).X, 0, 0);
        for (var (part, begin) = (0f, Clock.Time); part < 1; part = PartSince(begin, duration))
        {
            strip.Transform.Position = Vector3.Lerp(source, target, part);
            yield return null;
        }
        strip.Active = false;
        strip.SetParent(Object);
    }

    /// <param name="targetScale">The text's scale at the end of the movement.</param>
    /// <param name="shakeDuration">If above 0, the text shakes at the target and fades there, not during the movement.</param>
    public IEnumerator AnimateTextOverlay(
        BoardFxText text, SceneObject container, Vector3 src, Vector3 tgt, Vector3 targetScale, float duration, float shakeDuration)
    {
        text.AttachToContainer(container, src);
        var (arc, scale) = (new Arc(src, tgt, new(0.5f, 0.5f, 0)), text.Transform.LocalScale);
        for (var (part, begin) = (0f, Clock.Time); part <= 1; part = PartSince(begin, duration))
        {
            text.Transform.Position = arc.At(part);
            if (shakeDuration <= 0) text.SetAlpha(Math.Clamp(3 - 3 * part, 0, 1));
            text.Transform.LocalScale = scale * Vector3.Lerp(Vector3.One, targetScale, part);
            yield return null;
        }
        text.Transform.Position = tgt;
        if (shakeDuration > 0)
        {
            for (var (part, begin) = (0f, Clock.Time); part <= 1; part = PartSince(begin, shakeDuration))
            {
                text.Transform.Position = tgt + new Vector3(ShakeAmount * MathF.Sin(10 * MathF.PI * part), 0, 0);
                text.SetAlpha(1 - part);
                yield return null;
            }
            text.Transform.Position = tgt;
        }
        text.Transform.LocalScale = scale;
    }

    public void ClearComboText() => _bigComboText.Live()?.Detach(Object);

    public void ActivateComboTextBackground(SceneObject container)
    {
        if (_comboTextBackground.Live() is not { } strip) return;
        strip.SetParent(container);
        strip.Active = true;
    }

    public void SetBackgroundTextColor(Color color)
    {
        if (_comboTextBackground.Live()?.Get<Drawable>() is { } picture) picture.Color = color.WithAlpha(picture.Color.A).Desaturated(StripSaturation);
    }

    private float PartSince(double begin, float duration) => duration > 0 ? (float)((Clock.Time - begin) / duration) : float.MaxValue;

    /// <summary>A curved path that starts slowly, away from the direction of its target.</summary>
    private readonly struct Arc(Vector3 from, Vector3 to, Vector3 aside)
    {
        private readonly float _length = Vector3.Distance(from, to);

        public Vector3 At(float part)
        {
            if (_length == 0) return to;
            var progress = 1 - MathF.Cos(part * MathF.PI / 2);
            return from + _length * progress * Slerp(aside, (to - from) / _length, progress);
        }

        private static Vector3 Slerp(Vector3 a, Vector3 b, float part)
        {
            var (lengthA, lengthB) = (a.Length(), b.Length());
            var angle = MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / (lengthA * lengthB), -1, 1));
            var length = float.Lerp(lengthA, lengthB, part);
            if (angle < 0.001f) return b / lengthB * length;
            return (a / lengthA * MathF.Sin((1 - part) * angle) + b / lengthB * MathF.Sin(part * angle)) / MathF.Sin(angle) * length;
        }
    }
}
