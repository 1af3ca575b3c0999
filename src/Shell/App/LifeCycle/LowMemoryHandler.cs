using Vantorial.Engine;

namespace QV;

/// <summary>Frees cached assets when the machine runs short of memory.</summary>
public sealed class LowMemoryHandler : Singleton<LowMemoryHandler>, IUpdate
{
    /// <summary>Seconds between two checks, and the minimum between two handled warnings.</summary>
    private const double UpdateTime = 3;

    private double _lastLookTime, _lastLowMemoryTime;
    private bool _isLow;

    private double Now => World.Clock.RealTime;

    public void Update()
    {
        if (Now - _lastLookTime < UpdateTime) return;
        _lastLookTime = Now;
        var wasLow = _isLow;
        _isLow = MemoryLogger.Instance.IsLowMemory;
        if (_isLow && !wasLow) OnLowMemory();
    }

    public void OnLowMemory()
    {
        MemoryLogger.Instance.LogMemStats("Low Memory");
        if (Now - _lastLowMemoryTime <= UpdateTime) return;
        _lastLowMemoryTime = Now;
        World.Log.Warning("Low Memory Warning Received!!!");
        BundleManager.Instance.PurgeCache(deferUnload: true);
    }

    protected override void OnCreated()
    {
        _lastLookTime = _lastLowMemoryTime = Now;
        World.Screen.FocusChanged += OnFocus;
    }

    protected override void OnDestroyed() => World.Screen.FocusChanged -= OnFocus;

    /// <summary>Other programs may have used up memory while the game was in the background.</summary>
    private static void OnFocus(bool focused)
    {
        if (focused) SceneManager.Instance.TriggerUnloadUnusedNextScreenTransition();
    }
}
