using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>
/// Limits the frame rate to that of the display if the window doesn't do it: without a graphics processor, with some
/// drivers, and while the window is hidden.
/// </summary>
internal sealed unsafe class FrameLimiter(SDL_Window* window)
{
    private const float DefaultRate = 60;

    /// <summary>The tolerance as a fraction of a frame, since the display's timing varies a little.</summary>
    private const double Tolerance = 0.1;

    private long _last = Stopwatch.GetTimestamp();

    /// <summary>Whether the display can show the next frame.</summary>
    public bool IsDue => SecondsLeft == 0;

    private double SecondsLeft
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
            var rate = mode is not null && mode->refresh_rate > 0 ? mode->refresh_rate : DefaultRate;
            var left = 1 / rate - Stopwatch.GetElapsedTime(_last).TotalSeconds;
            return left > Tolerance / rate ? left : 0;
        }
    }

    /// <summary>Waits until the next frame is due.</summary>
    public void Keep()
    {
        var left = SecondsLeft;
        // Waits end a little late. If the next one began then, frames would be slower than the display, which would repeat one again and again.
        _last = Stopwatch.GetTimestamp() + (long)(left * Stopwatch.Frequency);
        if (left > 0) SDL_DelayNS((ulong)(left * 1e9));
    }
}
