using Vantorial.Engine;

namespace QV;

/// <summary>Waits until a moment of real time that is computed in the constructor.</summary>
public sealed class WaitForRealtimeSeconds(float delay) : IWait
{
    private readonly double _timeout = World.Current.Clock.RealTime + delay;

    public bool KeepWaiting => _timeout > World.Current.Clock.RealTime;
}
