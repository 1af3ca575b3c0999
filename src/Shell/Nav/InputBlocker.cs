using Vantorial.Engine;

namespace QV;

/// <summary>Blocks input on a level until it is released. Releasing it twice is safe.</summary>
public sealed class InputBlocker(BlockableEventSystem system, InputBlockerType type, float delay = 0) : IDisposable
{
    public InputBlockerType InputBlockerType { get; } = type;

    /// <summary>In real time.</summary>
    public double TimeCreated { get; } = World.Current.Clock.RealTime;

    public float Delay { get; } = delay;
    public bool HasElapsedDelay => Delay <= World.Current.Clock.RealTime - TimeCreated;

    public void Dispose() => system.ClearInputBlocker(this);
}
