namespace QV;

/// <summary>Holds the player's fingers off until it is given back, which may happen more than once.</summary>
public sealed class InputBlocker(BlockableEventSystem system) : IDisposable
{
    public void Dispose() => system.ClearInputBlocker(this);
}
