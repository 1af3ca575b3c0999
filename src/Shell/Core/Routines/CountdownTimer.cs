namespace QV;

/// <summary>Measures the time left until a moment on the server's clock. Can be paused.</summary>
public sealed class CountdownTimer
{
    private TimeSpan _paused;
    private DateTime _pauseBeginTime;

    public bool HasSetup { get; private set; }
    public DateTime TargetTimeUTC { get; private set; }
    public bool IsPaused { get; private set; }

    public bool HasLapsed => HasSetup && GetRemainingTimeSpan() <= TimeSpan.Zero;

    public void SetupWithTargetDateTime(DateTime target)
    {
        Reset();
        TargetTimeUTC = target;
        HasSetup = true;
    }

    public void Reset()
    {
        _paused = TimeSpan.Zero;
        IsPaused = HasSetup = false;
    }

    public void PauseTimer()
    {
        if (IsPaused) return;
        IsPaused = true;
        _pauseBeginTime = Now;
    }

    public void ResumeTimer()
    {
        if (!IsPaused) return;
        IsPaused = false;
        _paused += Now - _pauseBeginTime;
    }

    /// <summary>Negative once the moment has passed.</summary>
    public TimeSpan GetRemainingTimeSpan() => TargetTimeUTC - (IsPaused ? _pauseBeginTime : Now) + _paused;

    private static DateTime Now => ServerTimeManager.Instance.GetUTC();
}
