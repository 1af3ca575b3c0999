using System.Globalization;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows developers the simulated time and the memory usage. Hidden from players.</summary>
public sealed class DebugTimeTravelHud : Component, IUpdate
{
    private long _second;

    [Set] public required Label TimerText { get; init; }
    [Set] public required Label MemoryHudText { get; init; }
    [Set] public required Color NormalMemoryColor { get; init; }
    [Set] public required Color LowMemoryColor { get; init; }

    public void Update()
    {
        var now = ServerTimeManager.Instance.GetUTC();
        if (now.Ticks / TimeSpan.TicksPerSecond == _second) return;
        _second = now.Ticks / TimeSpan.TicksPerSecond;
        ShowTime(now);
        ShowMemory(MemoryLogger.Instance);
    }

    private void ShowTime(DateTime now)
    {
        var journey = (DebugTimeTravelManager.Instance.IsEnabled, ServerTimeManager.Instance.GlobalTimeTravel) switch
        {
            (true, true) => "MULTIPLE !!!",
            (true, false) => "Solo",
            (false, true) => "Global",
            _ => null,
        };
        TimerText.Object.Active = journey is not null;
        if (journey is not null) TimerText.Text = $"{now.ToString("G", CultureInfo.CurrentCulture)} UTC - {journey}";
    }

    private void ShowMemory(MemoryLogger memory)
    {
        MemoryHudText.Object.Active = memory.EnableMemoryHud;
        if (!memory.EnableMemoryHud) return;
        MemoryHudText.Text = $"Used {memory.MemoryUsedMB} MB of {memory.MemoryTotalMB} MB";
        MemoryHudText.Color = memory.IsLowMemory ? LowMemoryColor : NormalMemoryColor;
    }
}
