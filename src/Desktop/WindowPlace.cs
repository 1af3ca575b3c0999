using System.Globalization;
using SDL;
using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>Opens the window where and as the player left it. Positions and sizes are in display points.</summary>
internal sealed unsafe class WindowPlace(SDL_Window* window, StoredSettings settings)
{
    private const string Key = "WINDOW_PLACE";
    private const SDL_WindowFlags Temporary =
        SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;

    private const string Maximized = "maximized", Fullscreen = "fullscreen";

    /// <summary>The minimum width and height. Otherwise Windows lets players drag the window to nothing, and it would open like that again.</summary>
    private const int MinSize = 160;

    /// <summary>Seconds. A window that is maximised changes its size and its state one after the other, so a new size counts only after a moment.</summary>
    private const double SettlingTime = 0.5;

    /// <summary>The place of the window while it is neither maximised, minimised nor in full screen.</summary>
    private SDL_Rect _normal;

    private (SDL_Rect Place, SDL_WindowFlags State) _latest;
    private double _changedAt;

    private SDL_WindowFlags Flags => SDL_GetWindowFlags(window);

    private bool IsNormal => (Flags & Temporary) == 0;

    private SDL_Rect Current
    {
        get
        {
            SDL_Rect place;
            SDL_GetWindowPosition(window, &place.x, &place.y);
            SDL_GetWindowSize(window, &place.w, &place.h);
            return place;
        }
    }

    public void Restore()
    {
        SDL_SetWindowMinimumSize(window, MinSize, MinSize);
        _normal = Current;
        var parts = settings.GetText(Key).Split(' ');
        if (Read(parts) is { } stored && TryFit(ref stored))
        {
            _normal = stored;
            SDL_SetWindowSize(window, stored.w, stored.h);
            SDL_SetWindowPosition(window, stored.x, stored.y);
        }
        if (parts[^1] == Maximized) SDL_MaximizeWindow(window);
        else if (parts[^1] == Fullscreen) SDL_SetWindowFullscreen(window, true);
    }

    /// <summary>Call it once per frame. The system ends the game without notice when the player signs out, so changes are stored soon.</summary>
    /// <param name="now">In seconds.</param>
    public void Update(double now)
    {
        var latest = (Current, Flags & Temporary);
        if (!latest.Equals(_latest)) (_latest, _changedAt) = (latest, now);
        else if (now - _changedAt >= SettlingTime)
        {
            Store();
            _changedAt = double.PositiveInfinity;
        }
    }

    public void Store()
    {
        // Once minimised, a window no longer says whether it was maximised. So what was stored before still holds.
        if ((Flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) return;
        if (IsNormal) _normal = Current;
        var state = (Flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0 ? $" {Fullscreen}"
            : (Flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0 ? $" {Maximized}" : "";
        settings.Set(Key, string.Create(CultureInfo.InvariantCulture, $"{_normal.x} {_normal.y} {_normal.w} {_normal.h}{state}"));
    }

    private static SDL_Rect? Read(string[] parts)
    {
        var numbers = new List<int>();
        foreach (var part in parts)
            if (int.TryParse(part, CultureInfo.InvariantCulture, out var number)) numbers.Add(number);
        return numbers is [var x, var y, >= MinSize and var width, >= MinSize and var height] ? new() { x = x, y = y, w = width, h = height } : null;
    }

    /// <summary>
    /// Moves the place fully onto its display, below the title bar. Fails if the display is gone or too small. The other borders don't
    /// count: Windows has invisible ones, which lie outside of the display while the window fills one half of it.
    /// </summary>
    private bool TryFit(ref SDL_Rect place)
    {
        var middle = new SDL_Point { x = place.x + place.w / 2, y = place.y + place.h / 2 };
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForPoint(&middle), &room) || !SDL_PointInRect(&middle, &room)) return false;
        int titleBar;
        SDL_GetWindowBordersSize(window, &titleBar, null, null, null);
        var (freeWidth, freeHeight) = (room.w - place.w, room.h - titleBar - place.h);
        if (freeWidth < 0 || freeHeight < 0) return false;
        place.x = Math.Clamp(place.x, room.x, room.x + freeWidth);
        place.y = Math.Clamp(place.y, room.y + titleBar, room.y + titleBar + freeHeight);
        return true;
    }
}
