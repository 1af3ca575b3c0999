using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>
/// Holds frames to the display's rhythm where the window doesn't: without a graphics processor, on drivers that wait for
/// nothing, and while nobody sees the window.
/// </summary>
internal sealed unsafe class Pace(SDL_Window* window)
{
    private const float UsualRate = 60;

    /// <summary>A display's rhythm wavers by such a part of a frame; that is no reason to wait.</summary>
    private const double Wavering = 0.1;

    private long _last = Stopwatch.GetTimestamp();

    public void Keep()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        var rate = mode is not null && mode->refresh_rate > 0 ? mode->refresh_rate : UsualRate;
        var left = 1 / rate - Stopwatch.GetElapsedTime(_last).TotalSeconds;
        if (left > Wavering / rate) SDL_DelayNS((ulong)(left * 1e9));
        _last = Stopwatch.GetTimestamp();
    }
}
