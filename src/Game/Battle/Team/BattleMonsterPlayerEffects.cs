using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Animations for effects, which state machines and clips start by name: moving up and down, charging, flashing, pulsing. A new
/// animation replaces the previous one of the same kind.
/// </summary>
public sealed class BattleMonsterPlayerEffects : Component
{
    /// <summary>Seconds between two flashes.</summary>
    private const float FlashPause = 0.2f;

    private static readonly Color Clear = Color.White.WithAlpha(0);

    private Routine? _move, _chargeUp, _flash, _pulse;
    private float _maxChargeFlashDuration;
    private SceneObject? _chargeUpFill, _flashFrame;

    [Set] public Vector3 MoveUpLocalStartPos { get; init; }
    [Set] public Vector3 MoveUpLocalEndPos { get; init; }
    [Set] public Vector3 PulseStartLocalSize { get; init; } = Vector3.One;
    [Set] public Vector3 PulseEndLocalSize { get; init; } = Vector3.One;

    /// <summary>Carries a <see cref="ChargeBGFrame"/>. A new one replaces the old one, which is destroyed.</summary>
    [Set] public SceneObject? ChargeUpFill { get => _chargeUpFill; set => Replace(ref _chargeUpFill, value); }

    /// <inheritdoc cref="ChargeUpFill"/>
    /// <remarks>Carries an image.</remarks>
    [Set] public SceneObject? FlashFrame { get => _flashFrame; set => Replace(ref _flashFrame, value); }

    private Image? FlashImage => _flashFrame.Live()?.Get<Image>();

    // Durations and delays are in seconds. Files can set only the first parameter.

    public void MoveUp(float duration, float delay = 0) => Restart(ref _move, Move(MoveUpLocalEndPos, duration, delay));

    public void MoveDown(float duration, float delay = 0) => Restart(ref _move, Move(MoveUpLocalStartPos, duration, delay));

    /// <summary>Fills the frame. A full one flashes until the next charge.</summary>
    public void AnimateChargeUp(float charge, float maxCharge = 1, float duration = 0.5f, float delay = 0, float maxChargeDuration = 0.5f)
    {
        Restart(ref _chargeUp, ChargeUp(charge / maxCharge, duration, delay));
        _maxChargeFlashDuration = charge == maxCharge ? maxChargeDuration : 0;
        if (charge == maxCharge) AnimateFlashFrame(maxChargeDuration, duration + delay, repeats: true, immediateFlash: false);
        else
        {
            _flash?.Stop();
            ShowFlash(false);
        }
    }

    /// <param name="immediateFlash">Whether to start at full brightness, and only fade out.</param>
    public void AnimateFlashFrame(float duration, float delay = 0, bool repeats = false, bool immediateFlash = false) =>
        Restart(ref _flash, Flash(duration, delay, repeats, immediateFlash));

    public void AnimatePulse(float duration, float delay = 0) => Restart(ref _pulse, Pulse(duration, delay));

    private void Restart(ref Routine? running, IEnumerator steps)
    {
        running?.Stop();
        running = StartRoutine(steps);
    }

    private IEnumerator Move(Vector3 target, float duration, float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        var from = Transform.LocalPosition;
        if (from == target) yield break;
        yield return Run(this.Count(0, 1, duration, part => Transform.LocalPosition = Vector3.Lerp(from, target, part)));
        ShowFlash(false);
    }

    private IEnumerator ChargeUp(float to, float duration, float delay)
    {
        if (_chargeUpFill.Live()?.Get<ChargeBGFrame>() is not { } frame) yield break;
        if (delay > 0) yield return Wait.Seconds(delay);
        if (frame.IsAlive() && frame.Progress != to) yield return Run(frame.Count(frame.Progress, to, duration, progress => frame.Progress = progress));
    }

    private IEnumerator Flash(float duration, float delay, bool repeats, bool immediateFlash)
    {
        if (!FlashImage.IsAlive() || duration <= 0) yield break;
        if (delay > 0) yield return Wait.Seconds(delay);
        do
        {
            ShowFlash(true);
            if (!immediateFlash) yield return Fade(Clear, Color.White, duration);
            yield return Fade(Color.White, Clear, duration);
            yield return Wait.Seconds(FlashPause);
            // The flash of a full charge replaces a single one.
            if (!repeats && _maxChargeFlashDuration > 0) (repeats, immediateFlash, duration) = (true, false, _maxChargeFlashDuration);
        }
        while (repeats);
        ShowFlash(false);
    }

    private IEnumerator Fade(Color from, Color to, float duration) => Run(this.Count(0, 1, duration, part =>
    {
        if (FlashImage.Live() is { } image) image.Color = Color.Lerp(from, to, part);
    }));

    private IEnumerator Pulse(float duration, float delay)
    {
        if (duration <= 0) yield break;
        if (delay > 0) yield return Wait.Seconds(delay);
        yield return Run(this.Count(0, 2, duration, part =>
            Transform.LocalScale = Vector3.Lerp(PulseStartLocalSize, PulseEndLocalSize, part < 1 ? part : 2 - part)));
    }

    /// <summary>The tween ends with the routine that waits for it.</summary>
    private static IEnumerator Run(Tween tween)
    {
        try { yield return tween; }
        finally { tween.Cancel(); }
    }

    private void ShowFlash(bool shown)
    {
        if (FlashImage.Live() is { } image) image.Visible = shown;
    }

    private void Replace(ref SceneObject? current, SceneObject? next)
    {
        if (current == next) return;
        if (current.IsAlive()) current.Destroy();
        current = next;
        next?.SetParent(Object);
    }
}
