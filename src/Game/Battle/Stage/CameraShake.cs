using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shakes the battle's camera once. Has no effect outside of battles.</summary>
public sealed class CameraShake : Component
{
    /// <summary>In seconds.</summary>
    [Set] public float Delay { get; set; }
    [Set] public float Amount { get; set; } = 1;
    [Set] public float Duration { get; set; } = 0.1f;

    protected override void OnFirstFrame() => StartRoutine(Shake());

    private IEnumerator Shake()
    {
        yield return RoutineUtil.WaitForSeconds(Delay);
        BattleCameraMount.Find(World).Live()?.Shake(Amount, Duration);
    }
}
