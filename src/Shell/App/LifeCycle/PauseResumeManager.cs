using Vantorial.Engine;

namespace QV;

/// <summary>Refreshes the game when the player returns to it after a while.</summary>
public sealed class PauseResumeManager : Singleton<PauseResumeManager>
{
    private const double PauseTimeoutSeconds = 20;

    private double _lastPauseTime;

    /// <summary>Raised after a long absence, so that features can refresh outdated data.</summary>
    public event Action? Returned;

    protected override void OnCreated() => World.Screen.FocusChanged += OnFocus;

    protected override void OnDestroyed() => World.Screen.FocusChanged -= OnFocus;

    private void OnFocus(bool focused)
    {
        if (!focused) _lastPauseTime = World.Clock.RealTime;
        else if (ThriftServer.Instance.IsAuthenticated && World.Clock.RealTime - _lastPauseTime > PauseTimeoutSeconds)
        {
            PollingManager.Instance.ForcePollAll();
            Returned?.Invoke();
        }
    }
}
