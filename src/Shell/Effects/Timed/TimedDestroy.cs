using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Destroys its object, or returns it to its pool, some seconds after it was enabled.</summary>
public sealed class TimedDestroy : PoolableObject
{
    private float _baseSeconds;

    /// <summary>
    /// Code may change it until the object returns to its pool; the template's value is restored then.
    /// </summary>
    [Set] public float Seconds { get; set; } = 1;

    public override void ResetForPool() => Seconds = _baseSeconds;

    protected override void OnCreated()
    {
        base.OnCreated();
        _baseSeconds = Seconds;
    }

    protected override void OnEnabled() => StartRoutine(DestroyLater());

    private IEnumerator DestroyLater()
    {
        yield return Wait.Seconds(Seconds);
        Destroy();
    }
}
