using Vantorial.Engine;

namespace QV;

/// <summary>Holds the player's fingers off a level until it is given back, which may happen more than once.</summary>
public sealed class InputBlocker(BlockableEventSystem system, InputBlockerType type, float delay = 0) : IDisposable
{
    public InputBlockerType InputBlockerType { get; } = type;

    /// <summary>Real time.</summary>
    public double TimeCreated { get; } = World.Current.Clock.RealTime;

    public float Delay { get; } = delay;
    public bool HasElapsedDelay => Delay <= World.Current.Clock.RealTime - TimeCreated;

    public void Dispose() => system.ClearInputBlocker(this);
}
