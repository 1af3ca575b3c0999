using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The team's health. A hit reduces the front fill immediately; the fill behind it stays until the enemies' turn ends, then
/// follows slowly, and the number with it.
/// </summary>
public sealed class TeamHealthBar : Component, IUpdate
{
    /// <summary>The frame rate for which <see cref="GrowDecay"/> is defined.</summary>
    private const float FrameRate = 60;

    /// <summary>The minimum distance of the target of flights from both ends of the bar.</summary>
    private const float FrontMargin = 0.05f;

    /// <summary>Seconds in which the last health disappears after a defeat.</summary>
    private const float DrainTime = 0.5f;

    private float _targetPercent, _slideDuration, _delay;
    private bool _locked = true;

    /// <summary>Seconds between the end of the enemies' attacks and the slide.</summary>
    [Set(Name = "unlockDelay")] public float UnlockDelayTime { get; init; } = 3;

    /// <summary>The fraction of the difference that a rising fill covers in a frame.</summary>
    [Set] public float GrowDecay { get; init; } = 0.5f;

    /// <summary>The difference at which the rise ends.</summary>
    [Set] public float Phi { get; init; } = 0.001f;

    /// <summary>The duration of the slide for the whole bar, in seconds.</summary>
    [Set] public float FullSlideDuration { get; init; } = 2.5f;

    [Set] public required Label Text { get; init; }
    [Set] public required Image HpFillDelayed { get; init; }
    [Set] public required Image HpFillImmediate { get; init; }
    [Set] public SceneObject? StatusIconContainer { get; init; }

    public double MaxHealth { get; set; }

    /// <summary>The displayed health, which may differ from the actual one.</summary>
    public double CurrentHealth => Math.Round(MaxHealth * HpFillDelayed.FillAmount);

    /// <summary>The world position of the fill's end, where hearts fly to.</summary>
    public Vector3 HealthBarFront
    {
        get
        {
            var (rect, box) = (HpFillDelayed.Object.Rect, HpFillDelayed.Object.Rect.Box);
            var part = HpFillImmediate.FillAmount * (1 - 2 * FrontMargin) + FrontMargin;
            return rect.ToWorld(new(float.Lerp(box.Left, box.Right, part), box.Center.Y, 0));
        }
    }

    /// <param name="immediate">Whether to change both fills immediately, and cancel a pending slide.</param>
    public void SetHealth(double newMaxHealth, double newCurrentHealth, bool immediate)
    {
        MaxHealth = newMaxHealth;
        var percent = newMaxHealth > 0 ? Math.Clamp((float)newCurrentHealth / (float)newMaxHealth, 0, 1) : 0;
        if (percent < HpFillImmediate.FillAmount && !immediate)
        {
            _slideDuration += FullSlideDuration * (_targetPercent - percent);
            HpFillImmediate.FillAmount = percent;
        }
        _targetPercent = percent;
        if (!immediate) return;
        (_slideDuration, _delay, _locked) = (0, 0, true);
        HpFillImmediate.FillAmount = HpFillDelayed.FillAmount = percent;
        ShowText();
    }

    /// <summary>Called after the enemies' turn. Starts to remove the lost health.</summary>
    public void UnlockDelay() => (_locked, _delay) = (false, UnlockDelayTime);

    /// <summary>Removes the lost health at once and quickly, after a defeat.</summary>
    public void Drain() => (_locked, _delay, _slideDuration) = (false, 0, DrainTime);

    public void AddSkillStatusIcon(SceneObject icon)
    {
        Util.ModifyRecursively(icon, part => part.Layer = Object.Layer);
        icon.SetParent(StatusIconContainer);
    }

    public void Update()
    {
        if (HpFillImmediate.FillAmount < _targetPercent) Rise();
        if (HpFillDelayed.FillAmount < HpFillImmediate.FillAmount)
        {
            HpFillDelayed.FillAmount = HpFillImmediate.FillAmount;
            _locked = true;
            ShowText();
        }
        if (_locked) return;
        if (_delay > 0) _delay -= Clock.Delta;
        else Slide();
    }

    private void Rise()
    {
        var step = (_targetPercent - HpFillImmediate.FillAmount) * (1 - MathF.Pow(1 - GrowDecay, Clock.Delta * FrameRate));
        HpFillImmediate.FillAmount = step > Phi ? HpFillImmediate.FillAmount + step : _targetPercent;
    }

    /// <summary>Removes a part of the lost health from the fill behind.</summary>
    private void Slide()
    {
        if (_slideDuration > 0)
        {
            var gap = HpFillDelayed.FillAmount - _targetPercent;
            HpFillDelayed.FillAmount = Math.Max(HpFillDelayed.FillAmount - gap * Clock.Delta / _slideDuration, _targetPercent);
            _slideDuration -= Clock.Delta;
        }
        else
        {
            HpFillDelayed.FillAmount = _targetPercent;
            (_locked, _slideDuration) = (true, 0);
        }
        ShowText();
    }

    private void ShowText() => Text.Text = Util.Format("{0:N0}", CurrentHealth);
}
