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
        var isOn = World.Service<StoredSettings>().GetInt(DebugHudCategory.DEBUG_HUD_KEY, 1) != 0;
        ShowTime(now, isOn && DebugOptions.ShowDebugOptions);
        ShowMemory(MemoryLogger.Instance, isOn);
    }

    private void ShowTime(DateTime now, bool isOn)
    {
        var journey = (DebugTimeTravelManager.Instance.IsEnabled, ServerTimeManager.Instance.GlobalTimeTravel) switch
        {
            (true, true) => "MULTIPLE !!!",
            (true, false) => "Solo",
            (false, true) => "Global",
            _ => null,
        };
        TimerText.Object.Active = isOn && journey is not null;
        if (TimerText.Object.Active) TimerText.Text = $"{now.ToString("G", CultureInfo.CurrentCulture)} UTC - {journey}";
    }

    private void ShowMemory(MemoryLogger memory, bool isOn)
    {
        MemoryHudText.Object.Active = isOn && memory.EnableMemoryHud;
        if (!MemoryHudText.Object.Active) return;
        MemoryHudText.Text = $"Used {memory.MemoryUsedMB} MB of {memory.MemoryTotalMB} MB";
        MemoryHudText.Color = memory.IsLowMemory ? LowMemoryColor : NormalMemoryColor;
    }
}
