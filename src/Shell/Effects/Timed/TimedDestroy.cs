using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Goes back to its pool, or away for good, some seconds after it showed up.</summary>
public sealed class TimedDestroy : PoolableObject
{
    private float _baseSeconds;

    /// <summary>Code may change it for one life; the next one begins with what the template says.</summary>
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
