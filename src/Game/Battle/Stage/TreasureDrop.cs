using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A chest that shakes from time to time until it is collected.</summary>
public sealed class TreasureDrop : Component
{
    /// <summary>Seconds before the first shake, of a shake, and between two of them.</summary>
    private const float FirstRest = 1;
    private static readonly Vector2 Jolt = new(0.1f, 0.4f), Rest = new(8, 12);

    private Vector3 _beginPos;
    private bool _shaking;

    [Set] public required ObjectShake ObjectShake { get; init; }

    [Set] public bool PlaysAtOnce { get; init; } = true;

    public void StartShake()
    {
        if (_shaking) return;
        (_shaking, _beginPos) = (true, Transform.LocalPosition);
        StartRoutine(Shake());
    }

    /// <summary>Stops shaking, and restores the original position.</summary>
    public void StopShake()
    {
        if (!_shaking) return;
        _shaking = false;
        StopRoutines();
        ObjectShake.StopShake();
        Transform.LocalPosition = _beginPos;
    }

    protected override void OnFirstFrame()
    {
        if (PlaysAtOnce) StartShake();
    }

    private IEnumerator Shake()
    {
        yield return Wait.Seconds(FirstRest);
        while (true)
        {
            var length = Between(Jolt);
            ObjectShake.Shake(length, type: ObjectShake.ShakeType.RandomPositiveY);
            yield return Wait.Seconds(length + Between(Rest));
        }
    }

    private float Between(Vector2 range) => float.Lerp(range.X, range.Y, World.Random.NextSingle());
}
