using Vantorial.Engine;

namespace QV;

/// <summary>Destroys its object, or returns it to its pool, one frame after "Kill" is called.</summary>
public sealed class KillToDestroy : PoolableObject, IUpdate
{
    private bool _killed;

    public void Kill() => _killed = true;

    public void Update()
    {
        if (_killed) Destroy();
    }

    public override void ResetForPool() => _killed = false;
}
