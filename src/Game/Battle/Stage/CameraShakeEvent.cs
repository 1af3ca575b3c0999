using Vantorial.Engine;

namespace QV;

/// <summary>Shakes the battle's camera when a clip or a state machine calls it.</summary>
public sealed class CameraShakeEvent : Component
{
    [Set] public float Amount { get; set; } = 1;

    /// <summary>In seconds.</summary>
    [Set] public float Duration { get; set; } = 0.1f;

    public void Shake() => ShakeAmountDuration(Amount, Duration);
    public void ShakeAmount(float amount) => ShakeAmountDuration(amount, Duration);
    public void ShakeDuration(float duration) => ShakeAmountDuration(Amount, duration);
    public void ShakeAmountDuration(float amount, float duration) => BattleCameraMount.Find(World).Live()?.Shake(amount, duration);
}
