using Vantorial.Engine;

namespace QV;

/// <summary>Removes its object, or gives it back to its pool, in the frame after it was told to end.</summary>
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
