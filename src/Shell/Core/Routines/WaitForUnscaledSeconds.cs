using Vantorial.Engine;

namespace QV;

/// <summary>Does the same on the frame clock.</summary>
public sealed class WaitForUnscaledSeconds(float delay) : IWait
{
    private readonly double _timeout = World.Current.Clock.UnscaledTime + delay;

    public bool KeepWaiting => _timeout > World.Current.Clock.UnscaledTime;
}
