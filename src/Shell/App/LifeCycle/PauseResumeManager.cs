using Vantorial.Engine;

namespace QV;

/// <summary>Refreshes the game when the player returns to it after a while, or when the clock has jumped.</summary>
public sealed class PauseResumeManager : Singleton<PauseResumeManager>, IUpdate
{
    private const double PauseTimeoutSeconds = 20;

    /// <summary>Smaller corrections of the clock hardly change what a screen shows.</summary>
    private const double LargestCorrectionSeconds = 60;

    private double _lastPauseTime;
    private DateTime _lastFrame;

    /// <summary>Raised after a long absence, so that features can refresh outdated data.</summary>
    public event Action? Returned;

    /// <summary>Notices when the machine has slept, and when its clock has been set.</summary>
    public void Update()
    {
        var now = ServerTimeManager.Instance.GetUTC();
        var passed = (now - _lastFrame).TotalSeconds;
        _lastFrame = now;
        if (!ThriftServer.Instance.IsAuthenticated || passed is <= PauseTimeoutSeconds and >= -LargestCorrectionSeconds) return;
        Return();
        // The screen waits for moments that are now far away. A battle has nothing that depends on the date.
        if (passed < 0 && SceneManager.Instance.CurrentSceneModel.Interruptions != Interruptions.None) SceneManager.Instance.Reopen();
    }

    protected override void OnCreated()
    {
        _lastFrame = ServerTimeManager.Instance.GetUTC();
        World.Screen.FocusChanged += OnFocus;
    }

    protected override void OnDestroyed() => World.Screen.FocusChanged -= OnFocus;

    private void OnFocus(bool focused)
    {
        if (!focused) _lastPauseTime = World.Clock.RealTime;
        else if (ThriftServer.Instance.IsAuthenticated && World.Clock.RealTime - _lastPauseTime > PauseTimeoutSeconds) Return();
    }

    private void Return()
    {
        SceneManager.Instance.CheckNow();
        PollingManager.Instance.ForcePollAll();
        Returned?.Invoke();
    }
}
