using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Shakes its object, one shake at a time, and restores its position.</summary>
public sealed class ObjectShake : Component
{
    /// <summary>In units, to each side.</summary>
    [Set] public float ShakeAmount { get; set; } = 1;

    /// <summary>The number of oscillations during one shake.</summary>
    [Set] public float ShakeFrequency { get; set; } = 1;

    private Vector3 _home;

    public bool IsShaking { get; private set; }

    /// <returns>Null if a shake is still running, if this one has no duration, or if the object is hidden.</returns>
    public Routine? Shake(float duration, float delay = 0, ShakeType type = ShakeType.Random)
    {
        if (IsShaking || duration <= 0 || !Object.ActiveInTree) return null;
        IsShaking = true;
        _home = Transform.LocalPosition;
        return StartRoutine(Shake(duration, delay, type switch
        {
            ShakeType.HorizontalWave => Wave(Vector3.UnitX),
            ShakeType.VerticalWave => Wave(-Vector3.UnitY),
            ShakeType.VerticalForwardWave => Wave(Vector3.Normalize(new(0, -1, 1))),
            ShakeType.RandomPositiveY => _ => PointInSphere() is var point ? point with { Y = MathF.Abs(point.Y) } : default,
            _ => _ => PointInSphere(),
        }));
    }

    /// <summary>For animation clips and buttons: shakes for the given number of seconds.</summary>
    public void ShakeFor(float seconds) => Shake(seconds);

    /// <summary>The object keeps its current position.</summary>
    public void StopShake()
    {
        StopRoutines();
        IsShaking = false;
    }

    /// <summary>Restores the position if it is disabled during a shake.</summary>
    protected override void OnDisabled()
    {
        if (!IsShaking) return;
        StopShake();
        Transform.LocalPosition = _home;
    }

    /// <param name="offset">Returns the offset for the elapsed fraction of the duration.</param>
    private IEnumerator Shake(float duration, float delay, Func<float, Vector3> offset)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        for (var start = Clock.Time; Clock.Time - start <= duration;)
        {
            Transform.LocalPosition = _home + offset((float)(Clock.Time - start) / duration) * ShakeAmount;
            yield return null;
        }
        Transform.LocalPosition = _home;
        IsShaking = false;
    }

    private Func<float, Vector3> Wave(Vector3 direction)
    {
        var periods = ShakeFrequency > 0 ? ShakeFrequency : 1;
        return part => direction * MathF.Sin(periods * part * MathF.Tau);
    }

    private Vector3 PointInSphere()
    {
        Vector3 point;
        do point = 2 * new Vector3(World.Random.NextSingle(), World.Random.NextSingle(), World.Random.NextSingle()) - Vector3.One;
        while (point.LengthSquared() > 1);
        return point;
    }

    public enum ShakeType { Random, HorizontalWave, VerticalWave, VerticalForwardWave, RandomPositiveY }
}
