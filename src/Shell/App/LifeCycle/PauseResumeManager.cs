using Vantorial.Engine;

namespace QV;

/// <summary>Who comes back after a while sees what has happened meanwhile.</summary>
public sealed class PauseResumeManager : Singleton<PauseResumeManager>
{
    private const double PauseTimeoutSeconds = 20;

    private double _lastPauseTime;

    /// <summary>What else is out of date after an absence.</summary>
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
