using Vantorial.Engine;

namespace QV;

/// <summary>Waits on the frame clock, also while the game is paused.</summary>
public sealed class WaitForUnscaledSeconds(float delay) : IWait
{
    private readonly double _timeout = World.Current.Clock.UnscaledTime + delay;

    public bool KeepWaiting => _timeout > World.Current.Clock.UnscaledTime;
}
